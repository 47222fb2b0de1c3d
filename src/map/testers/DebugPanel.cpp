#include "map/testers/DebugPanel.h"

#include "engine/core/Describe.h"

static const auto debugPanelDescription = Describe<DebugPanel>("DebugPanel")
                                              .Field("GM_WIN2", &DebugPanel::GM_WIN2)
                                              .Field("Pages", &DebugPanel::Pages)
                                              .Operation("ShowPage", &DebugPanel::ShowPage)
                                              .Operation("ShowWin2", &DebugPanel::ShowWin2);

void DebugPanel::ShowPage(int page)
{
	GM_WIN2->SetActive(true);
	for (int i = 0; i < std::ssize(Pages); i++)
		Pages[i]->SetActive(i == page);
}
