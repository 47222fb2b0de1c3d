/*
 * Switches Ground on with its own component, and off only when its object is no longer active.
 */
#include "app/windows/Apron.h"

#include "engine/core/Describe.h"

static const auto apronDescription = Describe<Apron>("Apron").Field("Ground", &Apron::Ground);

void Apron::OnEnable()
{
	Ground->SetActive(true);
}

void Apron::OnDisable()
{
	if (Ground && !object->IsActive())
		Ground->SetActive(false);
}
