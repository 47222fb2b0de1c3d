#include "economy/rewards/Package.h"

#include "data/player/DataBase.h"
#include "economy/rewards/AwardRow.h"

static const auto packageDescription =
    Describe<Package>("Package").Field("Items", &Package::Items).Field("Empty", &Package::Empty);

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
