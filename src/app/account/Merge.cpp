/*
 * Weighs the device's game against an account's own and names the transfer that follows. Decide
 * goes through its rules from top to bottom and takes the first that fits; Theirs, GivingWay and
 * MustAsk build on its result. Nothing is cached, so setting a field such as deviceWins can change
 * what they return.
 */
#include "app/account/Merge.h"

Merge::Transfer Merge::Decide() const
{
	// ComeBack is returned only when `aside` holds a game; GivingWay relies on that when it
	// dereferences it.
	if (IsOthers() && aside && (!copy || aside->IsAheadOf(*copy)))
		return Transfer::ComeBack;
	if (deviceWins && !IsOthers())
		return *deviceWins ? Transfer::Upload : Transfer::Download;
	if (last == account && copy && device.GoesOnFrom(*copy))
		return Transfer::Upload;
	if (device.Level() <= 1)
		return copy ? Transfer::Download : Transfer::Upload;
	if (IsOthers())
		return copy ? Transfer::Download : Transfer::NewStart;
	if (!copy)
		return Transfer::Upload;
	// At the same level the account's own copy may hold more; a device that was never signed in has the fresher game.
	const bool cloudWins = last == account ? copy->Level() >= device.Level() : copy->Level() > device.Level();
	// With both at level 12, the copy wins if this account was here last (12 >= 12), and the
	// device wins if nobody was (12 > 12 fails).
	return cloudWins ? Transfer::Download : Transfer::Upload;
}

const SavedGame* Merge::Theirs() const
{
	const std::optional<SavedGame>& theirs = Decide() == Transfer::ComeBack ? aside : copy;
	return theirs ? &*theirs : nullptr;
}

std::map<std::string, const SavedGame*> Merge::GivingWay() const
{
	std::map<std::string, const SavedGame*> games;
	const Transfer transfer = Decide();
	// With nobody signed in before, the device's game is filed under the account that signs in
	// now.
	if (IsOthers() || transfer == Transfer::Download)
		games[last.empty() ? account : last] = &device;
	const SavedGame& winner = transfer == Transfer::ComeBack ? *aside : device;
	if (copy && (transfer == Transfer::Upload || transfer == Transfer::ComeBack) && !winner.GoesOnFrom(*copy))
		games[account] = &*copy;
	return games;
}

bool Merge::MustAsk() const
{
	// What is no game will be refused.
	if (deviceWins || (TakesTheirs() && !Theirs()->HasProgress()))
		return false;
	if (Decide() == Transfer::Upload)
		return copy && !device.GoesOnFrom(*copy) && copy->IsAheadOf(device);
	// The device's game is measured against its owner's copy; without one, against a default game.
	return device.IsAheadOf((IsOthers() ? ownersCopy : copy).value_or(SavedGame()));
}
