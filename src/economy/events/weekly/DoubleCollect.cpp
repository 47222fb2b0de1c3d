#include "app/dialogs/CommonTextTips.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"

namespace {

// A badge that is seen, with the time that is left, while the weekly collection's pieces count twice.
class DoubleCollect : public Component
{
public:
	Ref<Object> DoubleCollectObj;
	Ref<Text> DoubleCollectText;

	void Explain() { CommonTextTips::Show().SetText("IDS_COMMON_SHOPPROP_WIN_2_18"); }
	void Awake() override;

private:
	void Tick() const;
};

const auto doubleCollectDescription = Describe<DoubleCollect>("DoubleCollect")
                                          .Field("DoubleCollectObj", &DoubleCollect::DoubleCollectObj)
                                          .Field("DoubleCollectText", &DoubleCollect::DoubleCollectText)
                                          .Operation("Explain", &DoubleCollect::Explain);

} // namespace

void DoubleCollect::Awake()
{
	Tick();
	Every(1, 1, [this] { Tick(); });
}

void DoubleCollect::Tick() const
{
	const int left = BaseConfig::Instance()->GetItem18EndTimeInt();
	DoubleCollectObj->SetActive(left > 0);
	if (left > 0)
		DoubleCollectText->text = DataBase::ChangeTimeToString(left, false);
}
