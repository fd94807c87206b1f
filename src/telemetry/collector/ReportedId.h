#pragma once

#include <string>

namespace game
{
class DynamicConfiguration;

// The name by which a server from outside knows the player. Each has another one, and from none can anybody find the saved one.
// Where the law protects players from being known again, as in Europe and wherever nobody has said yet where the device is, it is
// a new one in each run.
std::string MakeReportedId(const DynamicConfiguration& configuration, const std::string& key, bool mayBeKnownAgain);
}
