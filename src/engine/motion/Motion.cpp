/*
 * Keeps every movement that is under way and carries all of them on in the world's motion phase.
 * The list is made at its first use and belongs to the callback given to the world; when that
 * goes, so does the list, and the next use makes another.
 */
#include "engine/motion/Motion.h"

#include "engine/core/World.h"

#include <memory>

namespace {

class Movements
{
public:
	Movements() { current = this; }
	~Movements() { current = nullptr; }

	static Movements& Current()
	{
		if (!current) {
			auto made = std::make_shared<Movements>();
			World::Current().At(World::Phase::Motion, [made] { made->Advance(); });
		}
		return *current;
	}

	std::vector<std::unique_ptr<Movement>> all;

private:
	void Advance()
	{
		// What begins on the way is carried on from the next frame.
		const double now = Time::Clock();
		// Counted beforehand and reached by index, because a movement may append others and so
		// make the vector move. Those that are over leave an empty place until the end, so that
		// the indexes hold; Visit skips such places.
		const std::size_t count = all.size();
		for (std::size_t i = 0; i < count; i++)
			if (!all[i]->Advance(now))
				all[i].reset();
		std::erase(all, nullptr);
	}

	static inline Movements* current = nullptr;
};

} // namespace

void Movement::Begin()
{
	Movements::Current().all.emplace_back(this);
}

void Movement::Visit(const std::function<void(Movement&)>& visit)
{
	const auto& all = Movements::Current().all;
	for (std::size_t i = 0; i < all.size(); i++)
		if (all[i])
			visit(*all[i]);
}
