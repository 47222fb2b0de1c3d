#pragma once

// The words in which the log tells of an ad.

#include "platform/Advertising.h"

void LogAd(AdKind kind, const AdEvent& event);
