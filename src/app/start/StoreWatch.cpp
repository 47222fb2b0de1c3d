/*
 * Runs a single routine on an object that is kept across scenes. Watch first looks at what the
 * preferences found when they were read and speaks up unless that was Sound, then circles between
 * two waits, for saving to fail and for it to recover. Both messages go through Tell, which
 * returns only when its window has closed with no loading under way.
 */
#include "app/start/StoreWatch.h"

#include "app/dialogs/Dialogs.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "engine/core/Describe.h"
#include "platform/Device.h"

namespace {

const auto storeWatchDescription = Describe<StoreWatch>("StoreWatch");

bool IsLoading()
{
	return DataBase::WaitLoading() || Object::Find("Canvas/Loading");
}

// A change of scene takes the window away unread; then it comes again.
Routine Tell(const char* key)
{
	do {
		co_await Until([] { return !IsLoading(); });
		ShowErrorWin(key);
		co_await Until([] { return !WindowController::IsOpen("ErrorWin"); });
	} while (IsLoading());
}

const char* WhatBecameOfTheGame(StoreFile::Found found)
{
	if (found == StoreFile::Found::Restored)
		return "IDS_COMMON_ERROR_RESTORED";
	// The account's copy comes back with the sign-in of the next start.
	return Device::Get().social->IsSignedIn() ? "IDS_COMMON_ERROR_LOST_COPY" : "IDS_COMMON_ERROR_LOST";
}

} // namespace

void StoreWatch::Begin()
{
	Object* object = Object::Make("StoreWatch");
	object->KeepAcrossScenes();
	object->Add<StoreWatch>();
}

Routine StoreWatch::Watch()
{
	co_await EndOfFrame();
	const StoreFile::Found found = Device::Get().preferences.Found();
	if (found != StoreFile::Found::Sound)
		co_await Tell(WhatBecameOfTheGame(found));
	while (true) {
		co_await Until([] { return Device::Get().preferences.KeepsFailing(); });
		co_await Tell("IDS_COMMON_ERROR_NOT_SAVED");
		// Without this wait a failure that lasts would open the window again as soon as the player
		// had closed it.
		co_await Until([] { return !Device::Get().preferences.KeepsFailing(); });
	}
}
