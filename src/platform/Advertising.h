#pragma once

// The advertising network: a banner, full-screen pictures between levels, and videos that earn the player something. Of
// each kind it holds one loaded ad. In a test the stand-in's script decides which ads load and how they end; in a game
// that somebody looks at, the player does.

#include "platform/Answers.h"

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

enum class AdKind
{
	Banner,
	Interstitial,
	Video,
};

struct AdEvent
{
	enum Type
	{
		Loaded,
		LoadFailed,
		Opened, // full screen
		ShowFailed,
		Closed,
		Rewarded, // comes before Closed
		Paid,
		Impression,
		Clicked,
	};
	Type type;
	std::string text;  // the network's own words, for the log
	double amount = 0; // of a payment or a reward
};

class Advertising
{
public:
	using Listener = std::function<void(const AdEvent&)>;
	virtual ~Advertising() = default;

	virtual void SetTestDevices(const std::vector<std::string>& ids) = 0;
	virtual void Start(std::function<void()> done) = 0;

	// The listener hears everything that happens to this ad, always on the game's thread.
	virtual void Load(AdKind kind, std::string_view unitId, Listener listener) = 0;
	virtual bool CanShow(AdKind kind) const = 0;
	virtual void Show(AdKind kind) = 0;
	virtual void HideBanner() = 0;
	virtual void PlaceBanner(bool atTop) = 0;
	virtual void Discard(AdKind kind) = 0;
	virtual bool IsBannerVisible() const = 0;
};

class LocalAdvertising : public Advertising
{
public:
	explicit LocalAdvertising(Answers& answers) : answers(answers) {}

	void SetTestDevices(const std::vector<std::string>&) override {}
	void Start(std::function<void()> done) override;
	void Load(AdKind kind, std::string_view unitId, Listener listener) override;
	bool CanShow(AdKind kind) const override { return held[int(kind)].ready; }
	void Show(AdKind kind) override;
	void HideBanner() override { bannerVisible = false; }
	void PlaceBanner(bool atTop) override { bannerAtTop = atTop; }
	void Discard(AdKind kind) override;
	bool IsBannerVisible() const override { return bannerVisible; }

	// Loads end as Done or Failed. Shows end as Done (a video earns its reward), Cancelled (closed too early), Failed
	// (never opens) or Silent (never closes).
	Reactions loads;
	// It never answers for banners and interstitials.
	bool onlyVideos = false;
	Reactions shows;
	struct Request
	{
		AdKind kind;
		std::string unitId;
	};
	std::vector<Request> requests;
	bool started = false;
	bool bannerVisible = false;
	bool bannerAtTop = false;

	// Somebody draws its ads. One that is shown then stays on the screen until they close it.
	bool draws = false;
	std::optional<AdKind> onScreen;
	void CloseScreen(bool watched);

private:
	struct Held
	{
		bool ready = false;
		Listener listener;
	};
	void PostEnd(Listener listener, bool earned, int frames);

	Answers& answers;
	Listener watching;
	std::array<Held, 3> held;
};
