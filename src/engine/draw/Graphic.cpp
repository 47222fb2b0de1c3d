/*
 * Makes the colour, alpha, layer, order and touch setting known to templates by name, with Graphic
 * itself staying abstract and leaving Draw and GetBox to derived kinds.
 */
#include "engine/draw/Graphic.h"

#include "engine/core/Describe.h"

static const auto graphicDescription = Describe<Graphic>("Graphic")
                                           .Field("Color", &Graphic::color)
                                           .Field("Alpha", &Graphic::alpha)
                                           .Field("Layer", &Graphic::layer)
                                           .Field("Order", &Graphic::order)
                                           .Field("TakesTouches", &Graphic::takesTouches);
