/*
 * Shifts where the graphics of an object stand in the drawing order, by writing to their own layer
 * and order fields when the component awakes. Both components add to the order, so a graphic
 * reached by both gets the sum.
 */
#include "engine/draw/DrawingOrder.h"

#include "engine/core/Describe.h"
#include "engine/draw/Graphic.h"

static const auto addManuallyLayerDescription = Describe<AddManuallyLayer>("AddManuallyLayer")
                                                    .Field("sortingOrder", &AddManuallyLayer::sortingOrder)
                                                    .Field("sortingLayerName", &AddManuallyLayer::sortingLayerName);
static const auto adjustRenderQueueDescription =
    Describe<AdjustRenderQueue>("AdjustRenderQueue")
        .Field("renderQueueOffsets", &AdjustRenderQueue::renderQueueOffsets);

void AddManuallyLayer::Awake()
{
	object->ForEach<Graphic>(
	    [this](Graphic* graphic) {
		    if (!sortingLayerName.empty())
			    graphic->layer = sortingLayerName;
		    // Added rather than set, so the graphics keep their order among themselves.
		    graphic->order += sortingOrder;
	    },
	    true);
}

void AdjustRenderQueue::Awake()
{
	std::size_t next = 0;
	object->ForEach<Graphic>(
	    [&](Graphic* graphic) {
		    // Graphics beyond the end of the list keep their order: with {3, 1} a third one stays
		    // as it is.
		    if (next < renderQueueOffsets.size())
			    graphic->order += renderQueueOffsets[next++];
	    },
	    true);
}
