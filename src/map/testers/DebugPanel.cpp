#include "engine/core/Describe.h"

#include <vector>

namespace {

// The testers' panel in the settings window (Logic/Debug/Panel): a sheet with four pages, of which one is seen. Each
// has a component of its own. They reach into every part of the game, which is why they stand in the topmost.
class DebugPanel : public Component
{
public:
	Ref<Object> GM_WIN2; // the sheet, over the settings
	std::vector<Ref<Object>> Pages;

	void ShowPage(int page);
	void ShowWin2() { GM_WIN2->SetActive(false); }

	void Start() override { ShowPage(0); }
};

const auto debugPanelDescription = Describe<DebugPanel>("DebugPanel")
                                       .Field("GM_WIN2", &DebugPanel::GM_WIN2)
                                       .Field("Pages", &DebugPanel::Pages)
                                       .Operation("ShowPage", &DebugPanel::ShowPage)
                                       .Operation("ShowWin2", &DebugPanel::ShowWin2);

} // namespace

void DebugPanel::ShowPage(int page)
{
	GM_WIN2->SetActive(true);
	for (int i = 0; i < std::ssize(Pages); i++)
		Pages[i]->SetActive(i == page);
}
