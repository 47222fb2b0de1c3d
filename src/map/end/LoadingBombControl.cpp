/*
 * Sets one price for the bombs that have run out, and defuses them once it is paid or a video has
 * been watched. The bombs are counted when the window starts, and that count fixes the price, the
 * label and whether the video button can be pressed.
 */
#include "map/end/LoadingBombControl.h"

#include "board/Boosters.h"
#include "board/MainGamePlay.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"

static const auto loadingBombControlDescription = Describe<LoadingBombControl, RescueWindow>("LoadingBombControl")
                                                      .Field("BuyOneGold", &LoadingBombControl::BuyOneGold)
                                                      .Field("NumText", &LoadingBombControl::NumText)
                                                      .Field("GoldText", &LoadingBombControl::GoldText)
                                                      .Field("VideoBtn", &LoadingBombControl::VideoBtn)
                                                      .Operation("GoldBuy", &LoadingBombControl::GoldBuy)
                                                      .Operation("AdMobVideoBack", &LoadingBombControl::AdMobVideoBack);

void LoadingBombControl::Start()
{
	RescueWindow::Start();
	const auto bombs = static_cast<int>(MainGamePlay::current->BombsRunOut().size());
	// With the default of 80 for one, two bombs cost 160.
	BuyNeedGold = bombs * BuyOneGold;
	NumText->text = "x" + std::to_string(bombs);
	GoldText->text = std::to_string(BuyNeedGold);
	VideoBtn->SetInteractable(bombs < 2);
}

void LoadingBombControl::GoldBuy()
{
	// isClosing is asked first, because Pay takes the coins at once and a second tap would pay
	// again. If Pay returns false, the window stays open.
	if (isClosing || !Pay(BuyNeedGold))
		return;
	MainGamePlay::current->boosters->DefuseBombs();
	Close();
}

void LoadingBombControl::AdMobVideoBack()
{
	MainGamePlay::current->boosters->DefuseBombs();
	Close();
}
