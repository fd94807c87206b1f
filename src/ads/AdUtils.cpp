/*
 * Turns clock times into seconds since 1970 and back, by the world's clock or the validated one;
 * an age is a plain difference between two such numbers.
 */
#include "ads/AdUtils.h"

#include "engine/data/Dates.h"
#include "engine/scene/World.h"
#include "persistence/time/ValidatedTime.h"

namespace game
{
double AdUtils::GetUnixTimestamp() { return double(ToUnixSeconds(World::Current().GetClock().Utc())); }

// Around 1.7 billion, neighbouring float values lie 128 seconds apart.
float AdUtils::GetValidatedUnixTimestamp() { return float(ToUnixSeconds(ValidatedTime::UtcTime())); }

engine::UtcTime AdUtils::FromUnixTimeStamp(double timestamp)
{
    return engine::UtcTime(std::chrono::duration_cast<engine::Ticks>(std::chrono::duration<double>(timestamp)));
}

double AdUtils::GetValidatedSecondsSinceDisplayed(double lastShownTime)
{
    return double(ToUnixSeconds(ValidatedTime::UtcTime())) - lastShownTime;
}
}
