#pragma once

#include <string_view>

namespace engine
{
// Moments of the start that players wait for, such as "first picture". Each counts once, in seconds since the process began.
void ReachMilestone(std::string_view name);
// -1 before it is reached.
double MilestoneTime(std::string_view name);
}
