#pragma once

// The answer of an outside service, for a routine to wait for:
//
//	Awaited<Cloud::Node> node;
//	cloud.Read(path, node);
//	co_await node.Arrival();
//
// If the routine has been stopped by then, or its scene has gone, nobody reads the answer.

#include "engine/core/Routine.h"
#include "engine/core/World.h"

#include <memory>
#include <optional>

template <class T>
class Awaited
{
public:
	template <class... Parts>
	void operator()(Parts... parts) const
	{
		*answer = T{std::move(parts)...};
	}

	auto Arrival() const
	{
		return Until([this] { return answer->has_value(); });
	}
	// Or so many seconds, if it does not come.
	auto Arrival(float patience) const
	{
		return Until([this, end = Time::Clock() + patience] { return answer->has_value() || Time::Clock() > end; });
	}
	explicit operator bool() const { return answer->has_value(); }
	const T& operator*() const { return **answer; }
	const T* operator->() const { return &**answer; }

private:
	std::shared_ptr<std::optional<T>> answer = std::make_shared<std::optional<T>>();
};
