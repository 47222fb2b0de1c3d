/*
 * Runs two routines that keep the cloud in step with the game. JoinGame reads the account's pages,
 * trying again until that succeeds, and passes them to Account. FollowGame waits until a page is
 * due and UserId is set, then writes it, and tries again if no success is reported. An empty
 * UserId therefore holds back all writing, which is how LeaveAccount ends it.
 */
#include "app/account/PageWriter.h"

#include "app/account/Account.h"
#include "app/account/Awaited.h"
#include "app/start/Splash.h"
#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "engine/core/Describe.h"
#include "platform/Device.h"

static const auto pageWriterDescription = Describe<PageWriter>("PageWriter");

static constexpr float TryAgainAfter = 10;

void PageWriter::Awake()
{
	Run(FollowGame());
}

bool PageWriter::ResumeAccount()
{
	const std::optional<Cloud::Account> account = Account::Last();
	if (!account)
		return false;
	DataBase::Instance()->UserName = account->name;
	// An earlier JoinGame is stopped first, so that only one at a time can hand its pages to
	// Account.
	resuming.Stop();
	resuming = Run(JoinGame(*account));
	return true;
}

bool PageWriter::HasAccount() const
{
	// UserId may still be empty while the pages are being read, so a running JoinGame counts as an
	// account too.
	return !DataBase::Instance()->UserId.empty() || !resuming.IsOver();
}

void PageWriter::LeaveAccount()
{
	resuming.Stop();
	DataBase::Instance()->UserId.clear();
	DataBase::Instance()->UserName.clear();
}

Routine PageWriter::JoinGame(Cloud::Account account)
{
	while (true) {
		// Each try has an Awaited of its own, so a late answer to an earlier read is not taken for
		// the answer to this one.
		const Awaited<Cloud::Node> copies;
		Device::Get().cloud->Read("messages/" + account.id, copies);
		co_await copies.Arrival(TryAgainAfter);
		if (copies && !copies->failed) {
			// Only on the start screen does nothing show the game that would change.
			if (Splash::current && !DataBase::WaitLoading())
				Account::Join(*DataBase::Instance(), account, *copies);
			else
				Account::GoOn(*DataBase::Instance(), account, *copies);
			co_return;
		}
		co_await Seconds(TryAgainAfter);
	}
}

Routine PageWriter::FollowGame()
{
	while (true) {
		co_await Until([] { return DataBase::Instance()->pageIsDue && !DataBase::Instance()->UserId.empty(); });
		// Changes made later in the same frame still go into this page, as its contents are
		// gathered only in WritePage.
		co_await EndOfFrame();
		const std::string whose = DataBase::Instance()->UserId;
		const Awaited<bool> taken;
		WritePage(taken);
		co_await taken.Arrival(TryAgainAfter);
		// Somebody else may be signed in by now, whom the answer does not concern.
		if (DataBase::Instance()->UserId != whose || (taken && *taken))
			continue;
		DataBase::Instance()->pageIsDue = true;
		co_await Seconds(TryAgainAfter);
	}
}

void PageWriter::WritePage(std::function<void(bool taken)> done)
{
	DataBase& data = *DataBase::Instance();
	Preferences& store = Device::Get().preferences;
	// Whenever the process dies, the disk knows what the cloud does.
	store.Flush();
	// Cleared before the write, so that a change which marks the page while the answer is pending
	// is not lost: FollowGame finds the mark again on its next round.
	data.pageIsDue = false;
	const std::string place = "messages/" + data.UserId + "/" + store.GetText(Keys::page_file);
	Device::Get().cloud->Write(place, data.PageAndCopy(), std::move(done));
}

void PageWriter::OnApplicationQuit()
{
	if (DataBase* data = DataBase::Instance(); data && data->pageIsDue && !data->UserId.empty())
		WritePage({});
}
