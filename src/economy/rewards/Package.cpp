#include "data/player/DataBase.h"
#include "economy/rewards/AwardRow.h"

namespace {

// The bag: the boosters that the player has for use in a level, as of the moment in which it is opened.
class Package : public Component
{
public:
	Ref<AwardRow> Items;
	Ref<Object> Empty; // what it says without any

	void OnEnable() override;
};

const auto packageDescription =
    Describe<Package>("Package").Field("Items", &Package::Items).Field("Empty", &Package::Empty);

} // namespace

void Package::OnEnable()
{
	Award owned;
	for (int item = ItemId::Item1; item <= ItemId::Item9; item++) {
		// No level has a button for the big hammer.
		const int count = item == ItemId::Item6 ? 0 : DataBase::Instance()->Stock(item);
		if (count > 0)
			owned.push_back({item, count});
	}
	Items->Show(owned);
	Empty->SetActive(owned.empty());
}
