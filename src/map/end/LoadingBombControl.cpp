#include "board/Boosters.h"
#include "board/MainGamePlay.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "map/end/RescueWindow.h"

namespace {

// Time bombs have run out: they go off, and the level is lost, unless the player pays for each of them. A single one
// can be stopped for a video, too.
class LoadingBombControl : public RescueWindow
{
public:
	int BuyOneGold = 80;
	int BuyNeedGold = 0; // for all of them

	Ref<Text> NumText;
	Ref<Text> GoldText;
	Ref<Button> VideoBtn;

	void GoldBuy();
	void AdMobVideoBack();

	void Start() override;
};

const auto loadingBombControlDescription = Describe<LoadingBombControl, RescueWindow>("LoadingBombControl")
                                               .Field("BuyOneGold", &LoadingBombControl::BuyOneGold)
                                               .Field("NumText", &LoadingBombControl::NumText)
                                               .Field("GoldText", &LoadingBombControl::GoldText)
                                               .Field("VideoBtn", &LoadingBombControl::VideoBtn)
                                               .Operation("GoldBuy", &LoadingBombControl::GoldBuy)
                                               .Operation("AdMobVideoBack", &LoadingBombControl::AdMobVideoBack);

} // namespace

void LoadingBombControl::Start()
{
	RescueWindow::Start();
	const int bombs = MainGamePlay::current->BombsRunOut();
	BuyNeedGold = bombs * BuyOneGold;
	NumText->text = "x" + std::to_string(bombs);
	GoldText->text = std::to_string(BuyNeedGold);
	VideoBtn->SetInteractable(bombs < 2);
}

void LoadingBombControl::GoldBuy()
{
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
