#include "data/player/UnrecordedWin.h"

#include "data/player/ScoreManager.h"
#include "platform/Device.h"

#include <sstream>

static constexpr const char* WinKey = "unrecorded_win";

std::optional<UnrecordedWin> UnrecordedWin::Load()
{
	UnrecordedWin win;
	std::istringstream text(Device::Get().preferences.GetText(WinKey));
	if (!(text >> win.level >> win.score >> win.twoStars >> win.threeStars >> win.topLevel) || win.level < 1 ||
	    win.level > ScoreManager::LastRecord)
		return {};
	text >> win.streak;
	return win;
}

void UnrecordedWin::Save() const
{
	std::ostringstream text;
	text << level << ' ' << score << ' ' << twoStars << ' ' << threeStars << ' ' << topLevel << ' ' << streak;
	Device::Get().preferences.SetText(WinKey, text.str());
}

void UnrecordedWin::Strike()
{
	Device::Get().preferences.Delete(WinKey);
}
