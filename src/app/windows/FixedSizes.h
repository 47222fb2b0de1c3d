#pragma once

// Offered: boxes that give themselves a size once, for a template that cannot say it with its Layout alone.

#include "engine/core/Component.h"

#include <vector>

class Layout;

// A scroll area's view of 720 x 1280.
class UIScrollViewport : public Component
{
public:
	void Start() override;
};

// What it scrolls: pictures one below the other, and some room behind the last.
class UIScrollContent : public Component
{
public:
	std::vector<Ref<Object>> images;
	void Start() override;
};

// Makes a loading screen's picture a square of two thirds of the screen's width.
class LoadLoadingBgTwoController : public Component
{
public:
	Ref<Layout> imagebg;
	void Start() override;
};
