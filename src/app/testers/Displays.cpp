/*
 * Two displays for testers that rewrite their Text from Update. The log is built anew each frame,
 * while the frame counter gathers for half a second before it writes, so that its numbers can be
 * read.
 */
#include "app/testers/Displays.h"

#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"

#include <algorithm>

static const auto screenLogDescription = Describe<ScreenLog>("ScreenLog").Field("Lines", &ScreenLog::Lines);
static const auto frameCounterDescription = Describe<FrameCounter>("FrameCounter");

static constexpr float CountingTime = 0.5f;
static Ref<Object> counter;

void ScreenLog::Update()
{
	std::string& text = Get<Text>()->text;
	text.clear();
	for (const std::string& line : Log::Latest(Lines))
		text += line + "\n";
}

void FrameCounter::Show(bool shown)
{
	// Made at the first call, even one that hides it, and then kept for good.
	if (!counter) {
		counter = Template("Logic/Debug/FrameCounter").Make();
		counter->KeepAcrossScenes();
	}
	counter->SetActive(shown);
}

bool FrameCounter::IsOn()
{
	return counter && counter->IsActive();
}

void FrameCounter::Update()
{
	frames++;
	seconds += Time::RealDelta();
	longest = std::max(longest, Time::RealDelta());
	// Thirty frames in 0.5 seconds, the slowest taking 0.04, give "60 fps, longest 40 ms".
	if (seconds < CountingTime)
		return;
	Get<Text>()->text = std::to_string(std::lround(static_cast<float>(frames) / seconds)) + " fps, longest " +
	    std::to_string(std::lround(longest * 1000)) + " ms";
	frames = 0;
	seconds = longest = 0;
}
