#include "app/account/Merge.h"

Merge::Transfer Merge::Decide() const
{
	if (level <= 1)
		return cloudLevel ? Transfer::Download : Transfer::Upload;
	if (last == Last::Other)
		return cloudLevel ? Transfer::Download : Transfer::NewStart;
	if (!cloudLevel)
		return last == Last::Same ? Transfer::None : Transfer::Upload;
	// At the same level the account's own copy may hold more; a device that was never signed in has the fresher game.
	const bool cloudWins = last == Last::Same ? *cloudLevel >= level : *cloudLevel > level;
	return cloudWins ? Transfer::Download : Transfer::Upload;
}
