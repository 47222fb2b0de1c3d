/*
 * Lets coins fly to the counter in the window and writes the balance once they have landed. That
 * number is read from the database and not added up from the flying coins, so the flight is only
 * for the eye. A video's coins are saved here before they set off, while those of a prize have to
 * be in the database already.
 */
#include "map/end/EndCoins.h"

#include "app/sound/MusicFactory.h"
#include "data/player/DataBase.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/draw/Text.h"
#include "hud/Flights.h"
#include "pieces/Effects.h"

static const auto endCoinsDescription = Describe<EndCoins>("EndCoins")
                                            .Field("GoldText", &EndCoins::GoldText)
                                            .Field("PrizeText", &EndCoins::PrizeText)
                                            .Field("GoldIcon", &EndCoins::GoldIcon)
                                            .Field("GoldIconStart", &EndCoins::GoldIconStart);

static constexpr float BetweenStarCoins = 0.2f;
static constexpr int CoinsForVideo = 15;
static constexpr float BetweenVideoCoins = 0.02f;
static constexpr float AfterVideo = 2;
// For the first half of this time, a coin stands still.
static constexpr float CoinFlight = 1;

void EndCoins::ShowCoins() const
{
	GoldText->text = std::to_string(DataBase::Instance()->playerCoin);
}

// The prize's own clip makes the sound.
void EndCoins::ShowPrize(int coins, std::span<const Ref<Object>> stars)
{
	PrizeText->text = "+" + std::to_string(coins);
	PrizeText->object->Parent()->SetActive(true);
	// One from each star, and the last has the rest.
	for (const Ref<Object>& star : stars) {
		// Of 10 coins from three stars, the first two send 1 each and the last one 8. The last is
		// known by its address, so the loop must go by reference. Without stars, nothing flies.
		const int fromHere = &star == &stars.back() ? coins : 1;
		Run(FlyCoins(star, fromHere, false));
		coins -= fromHere;
	}
}

Routine EndCoins::GiveForVideo()
{
	DataBase::Instance()->SavePlayerCoin(CoinsForVideo);
	MusicFactory::Current()->CoinAddAudio();
	Run(FlyCoins(GoldIconStart, CoinsForVideo, true));
	// The 15 coins set off within 0.3 seconds and fly for 1, so the balance is rewritten after
	// about 1.3 seconds and can be read for the rest of the 2.
	co_await Seconds(AfterVideo);
}

// The object is taken by value because the routine goes on after the call that started it has
// returned.
Routine EndCoins::FlyCoins(Ref<Object> from, int coins, bool isShower)
{
	for (int coin = 0; coin < coins; coin++) {
		const char* sound = isShower ? "Coins" : "CoinAdd";
		const bool isHeard = !isShower || coin == 0;
		const Vec3 start =
		    from->WorldPosition() + Vec3{isShower ? Random::Real(-2, 2) : Random::Real(0, 1), Random::Real(0, 1)};
		Flights::current->Fly({.picture = Sprite("interface/coin"),
		    .from = start,
		    .size = {0.9f, 0.9f},
		    .to = GoldIcon,
		    .seconds = CoinFlight,
		    .arrived = [heard = isHeard ? sound : ""] { Effects::Sound(heard); },
		    .wait = CoinFlight / 2,
		    .over = (start + GoldIcon->WorldPosition()) * 0.5f});
		co_await Seconds(isShower ? BetweenVideoCoins : BetweenStarCoins);
	}
	co_await Seconds(CoinFlight);
	ShowCoins();
}
