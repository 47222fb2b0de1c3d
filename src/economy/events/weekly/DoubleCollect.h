#pragma once

// A badge that is seen, with the time that is left, while the weekly collection's pieces count twice.

#include "engine/core/Component.h"

class Text;

class DoubleCollect : public Component
{
public:
	Ref<Object> DoubleCollectObj;
	Ref<Text> DoubleCollectText;

	void Awake() override;

private:
	void Tick() const;
};
