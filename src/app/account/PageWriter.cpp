#include "app/account/PageWriter.h"

#include "app/account/Account.h"
#include "app/account/Awaited.h"
#include "app/start/Splash.h"
#include "data/player/DataBase.h"
#include "engine/core/Describe.h"
#include "platform/Device.h"

static const auto pageWriterDescription = Describe<PageWriter>("PageWriter");

static constexpr const char* Resuming = "resuming";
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
	StopRoutines(Resuming);
	resuming = Run(JoinGame(*account), Resuming);
	return true;
}

bool PageWriter::HasAccount() const
{
	return !DataBase::Instance()->UserId.empty() || !resuming.IsOver();
}

void PageWriter::LeaveAccount()
{
	StopRoutines(Resuming);
	DataBase::Instance()->UserId.clear();
	DataBase::Instance()->UserName.clear();
}

Routine PageWriter::JoinGame(Cloud::Account account)
{
	while (true) {
		const Awaited<Cloud::Node> pages;
		Device::Get().cloud->Read("messages/" + account.id, pages);
		co_await pages.Arrival(TryAgainAfter);
		// Only on the start screen does nothing show the game that would change.
		const auto join = Splash::current && !DataBase::WaitLoading() ? Account::Join : Account::GoOn;
		if (pages && !pages->failed && join(*DataBase::Instance(), account, pages->json))
			co_return;
		co_await Seconds(TryAgainAfter);
	}
}

Routine PageWriter::FollowGame()
{
	while (true) {
		co_await Until([] { return DataBase::Instance()->pageIsDue && !DataBase::Instance()->UserId.empty(); });
		co_await EndOfFrame();
		const std::string whose = DataBase::Instance()->UserId;
		const Awaited<bool> taken;
		WritePage(taken);
		co_await taken.Arrival(TryAgainAfter);
		// Somebody else may be signed in by now, whom the answer does not concern.
		if (DataBase::Instance()->UserId != whose)
			continue;
		if (taken && *taken) {
			DataBase::Instance()->lostPages.clear();
		} else {
			DataBase::Instance()->pageIsDue = true;
			co_await Seconds(TryAgainAfter);
		}
	}
}

void PageWriter::WritePage(std::function<void(bool taken)> done)
{
	DataBase& data = *DataBase::Instance();
	// Whenever the process dies, the disk knows what the cloud does.
	Device::Get().preferences.Flush();
	data.pageIsDue = false;
	Device::Get().cloud->Update("messages/" + data.UserId, data.PageAndCopy(), std::move(done));
}

void PageWriter::OnApplicationQuit()
{
	if (DataBase* data = DataBase::Instance(); data && data->pageIsDue && !data->UserId.empty())
		WritePage({});
}
