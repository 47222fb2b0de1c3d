#include "pieces/Effects.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Audio.h"
#include "pieces/AddParticle.h"
#include "pieces/CandyController.h"
#include "pieces/Coloured.h"
#include "pieces/TwoCandyBlastController.h"

#include <algorithm>
#include <map>

namespace {

// All instances of one template, the hidden ones free to be used again.
struct Pool
{
	Template made;
	std::vector<Ref<Object>> all;
};

struct Stage
{
	Ref<Object> root;
	std::map<std::string, Pool, std::less<>> pools;
};

// The effects of a scene are gone with it, and the next one begins with none.
Stage& TheStage()
{
	static Stage stage;
	if (!stage.root) {
		stage.pools.clear();
		stage.root = Object::Make("Effects", MainGamePlay::current ? MainGamePlay::current->object : nullptr);
	}
	return stage;
}

Pool& PoolOf(std::string_view name, std::string_view color)
{
	auto& pools = TheStage().pools;
	std::string key(name);
	if (!color.empty())
		key.append(" ").append(color);
	if (const auto known = pools.find(key); known != pools.end())
		return known->second;
	// Few colours have a picture of their own.
	Template made("Effects/" + std::string(name) + "-" + std::string(color));
	if (color.empty() || !made.Exists())
		made = Template("Effects/" + std::string(name));
	return pools.emplace(key, Pool{made, {}}).first->second;
}

// An effect that is not shown now, as its template has it.
Object* Idle(std::string_view name, std::string_view color)
{
	Pool& pool = PoolOf(name, color);
	for (const Ref<Object>& one : pool.all)
		if (one && !one->IsActive())
			return one;
	Object* made = pool.made.Make(TheStage().root);
	if (!made)
		return nullptr;
	made->SetActive(false);
	pool.all.emplace_back(made);
	return made;
}

// A component of the board's camera. A new shake would disturb one that runs, such as the long one of two colour bombs.
class ShakeByTween : public Component
{
public:
	// x, y: how far, at first. It always ends where it began.
	void ShakeScccreen(float duration, int num, float x, float y)
	{
		constexpr float leastGap = 0.5f;
		if (Time::Now() < restsUntil)
			return;
		restsUntil = Time::Now() + std::max(duration, leastGap);
		Tween(object).Shake(duration, num, {x, y});
	}
	void KeepStill(float seconds) { restsUntil = std::max(restsUntil, Time::Now() + seconds); }

private:
	float restsUntil = 0;
};

const auto shakeByTweenDescription = Describe<ShakeByTween>("ShakeByTween");

// Null without a board that somebody watches.
ShakeByTween* Shaker()
{
	if (!Effects::Shown || !MainGamePlay::current || !MainGamePlay::current->GameCamera)
		return nullptr;
	Object& camera = *MainGamePlay::current->GameCamera->object;
	auto* shaker = camera.Get<ShakeByTween>();
	return shaker ? shaker : camera.Add<ShakeByTween>();
}

} // namespace

Object* Effects::Show(std::string_view name, Vec3 place, std::string_view color, float rotation)
{
	if (!Shown || name.empty() || (Sparing && (name == "shatter" || name == "score")))
		return nullptr;
	Object* effect = Idle(name, color);
	if (!effect)
		return nullptr;
	effect->position = place;
	effect->rotation = rotation;
	effect->scale = {1, 1};
	if (auto* coloured = effect->Get<Coloured>())
		coloured->Wear(color);
	effect->SetActive(true);
	if (auto* particle = effect->Get<AddParticle>())
		particle->AddParticleObj();
	return effect;
}

void Effects::ShowPair(std::string_view name, const CandyController& first, const CandyController& second)
{
	const Vec3 way = second.object->position - first.object->position;
	const Object* effect = Show(name, first.object->position + way * 0.5f, first.color, way.Flat().Angle());
	if (!effect)
		return;
	if (auto* pair = effect->Get<TwoCandyBlastController>())
		pair->Init(first.Face->sprite, second.Face->sprite);
	first.Picture->SetActive(false);
	second.Picture->SetActive(false);
}

void Effects::ShowLeaving(std::string_view name, const CandyController& piece)
{
	if (const Object* effect = Show(name, piece.SeenAt(), piece.color))
		effect->Get<Coloured>()->ShowFaces(piece.Face->sprite);
}

void Effects::ShowRay(std::string_view name, Vec3 from, Vec3 to)
{
	const Vec2 way = (to - from).Flat();
	if (Object* ray = Show(name, from, {}, way.Angle()))
		ray->scale.x = way.Length();
}

Tween Effects::Move(Object* thing)
{
	return Tween(Shown ? thing : nullptr);
}

float Effects::Animate(const Object& thing, const std::string& clip)
{
	auto* player = Shown ? thing.Get<ClipPlayer>() : nullptr;
	if (!player || !player->Has(clip))
		return 0;
	player->Stop();
	player->Play(clip);
	return player->Length(clip);
}

void Effects::Prepare()
{
	if (!Shown || Sparing)
		return;
	for (const std::string& path : Template::AllPaths()) {
		if (!path.starts_with("Effects/"))
			continue;
		if (const Object* effect = Idle(path.substr(path.find('/') + 1), {})) {
			effect->ForEach<SpriteRenderer>([](SpriteRenderer* picture) { picture->sprite.Prepare(); }, true);
			effect->ForEach<Text>([](Text* text) { text->Measure(0); }, true);
			effect->ForEach<Particles>(
			    [](Particles* bits) {
				    for (const Sprite& sprite : bits->Sprites)
					    sprite.Prepare();
			    },
			    true);
		}
	}
}

void Effects::Shake(float seconds, int times, float x, float y)
{
	if (ShakeByTween* shaker = Shaker())
		shaker->ShakeScccreen(seconds, times, x, y);
}

void Effects::KeepStill(float seconds)
{
	if (ShakeByTween* shaker = Shaker())
		shaker->KeepStill(seconds);
}

void Effects::Sound(std::string_view name)
{
	if (!Shown || name.empty())
		return;
	// What bursts in one moment is heard once: twenty equal sounds would only be loud, and faster ones rattle.
	constexpr double together = 0.06;
	static std::map<std::string, double> lastTimes;
	double& last = lastTimes.try_emplace(std::string(name), -1.0).first->second;
	const double now = Time::RealNow();
	const bool isHeard = last <= now && now < last + together; // a new world's time begins anew
	if (isHeard)
		return;
	last = now;
	if (Ears)
		Ears(std::string(name));
	else
		Audio::PlayOnce(::Sound(std::string(name)));
}
