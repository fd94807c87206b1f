#pragma once

#include "engine/base/Fields.h"

namespace game
{
// By which link the game was installed, as the store tells it: the names are those of its answer. Times are seconds since 1970.
struct GooglePlayInstallReferrerDetails
{
    // Tried out without being installed.
    bool GooglePlayInstant = false;
    std::int64_t InstallBeginTimestampSeconds = 0;
    std::string InstallReferrer;
    std::int64_t ReferrerClickTimestampSeconds = 0;
    ENGINE_RECORD(GooglePlayInstant, InstallBeginTimestampSeconds, InstallReferrer, ReferrerClickTimestampSeconds)

    // For the log.
    std::string ToString() const;
};
}
