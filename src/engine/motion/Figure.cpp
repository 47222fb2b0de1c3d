#include "engine/motion/Figure.h"

#include "engine/core/World.h"
#include "engine/draw/Image.h"

static const auto description = Describe<Figure>("Figure")
                                    .Field("Clips", &Figure::Clips)
                                    .Field("Skins", &Figure::Skins)
                                    .Field("Skin", &Figure::Skin)
                                    .Field("Default", &Figure::Default)
                                    .Field("Speed", &Figure::Speed)
                                    .Field("OnEnd", &Figure::OnEnd)
                                    .Operation("Act", &Figure::Act)
                                    .Operation("Wear", &Figure::Wear)
                                    .Operation("ClearTracks", &Figure::ClearTracks);

// All tracks of a figure are carried on together, the lowest first, so that the higher one wins.
class FigureMotion final : public Movement
{
public:
	explicit FigureMotion(Figure* figure) : figure(figure) {}
	bool Advance(double now) override { return figure && figure->Advance(now); }

private:
	Ref<Figure> figure;
};

Figure::~Figure()
{
	for (const auto& [key, run] : runs)
		run->Forget();
}

bool Figure::Advance(double now)
{
	bool moving = false;
	std::vector<int> numbers;
	for (const auto& [number, track] : tracks)
		numbers.push_back(number);
	for (const int number : numbers) {
		const auto track = tracks.find(number);
		if (track == tracks.end())
			continue;
		if (track->second->Advance(now))
			moving = true;
	}
	for (const auto& [number, run] : tracks)
		moving |= run->IsPlaying();
	if (!moving)
		motion = nullptr;
	return moving;
}

void Figure::Play(int number, const std::string& name, bool loops)
{
	const auto clip = Clips.find(name);
	if (clip == Clips.end() || !IsShown())
		return;
	ClipRun*& run = runs[{number, name}];
	if (!run)
		run = new ClipRun(this, clip->second, &Speed, [this, name] { OnEnd.Fire(name); });
	ClipRun*& track = tracks[number];
	if (track && track != run)
		track->Stop();
	track = run;
	run->PlayLed(loops);
	if (!motion) {
		auto* made = new FigureMotion(this);
		made->Begin();
		motion = made;
	}
}

void Figure::ClearTracks()
{
	for (const auto& [number, run] : tracks)
		run->Stop();
	tracks.clear();
}

void Figure::Wear(const std::string& skin)
{
	const auto found = Skins.find(skin);
	if (found == Skins.end())
		return;
	Skin = skin;
	for (const auto& [part, sprite] : found->second) {
		Object* child = object->Child(part);
		if (!child)
			continue;
		SetSprite(*child, sprite);
		child->SetActive(!sprite.IsEmpty());
	}
}

void Figure::OnEnable()
{
	Wear(Skin);
	// Its other faces will be wanted without notice.
	object->ForEach<Image>([](Image* part) { part->sprite.Prepare(); }, true);
	Play(0, Default, true);
}
