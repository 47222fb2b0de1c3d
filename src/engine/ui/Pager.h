#pragma once

// Offered: pages side by side, one in view; let go, the nearest one snaps into place. Its content has a child for each
// page.

#include "engine/ui/ScrollArea.h"

class Toggle;

class Pager : public ScrollArea
{
public:
	Pager();
	// One for each page, if there are any.
	std::vector<Ref<Toggle>> toggles;
	// The page that it opens with.
	int firstPage = 1;
	// How fast a page snaps into place: it takes 1/speed seconds.
	float smoothing = 4;
	// How much further than the finger a page is thrown.
	float sensitivity = 0;
	// Gets the new page.
	Signal OnPageChanged;

	// An unknown page is logged and changes nothing.
	void PageTo(int page);

	void Start() override;
	void OnBeginDrag(Vec2 place) override;
	void OnEndDrag(Vec2 place) override;

private:
	void ArrangePages();
	void SetPage(int page);
	// The offset at which a page fills the view.
	Vec2 PlaceOf(int page) const;

	int count = 0;
	// None until the first one is shown.
	std::optional<int> current;
	float dragStart = 0;
};
