#pragma once

#include <string>

namespace game
{
// The name by which a server from outside knows the player. Each has another one, and none leads to his account.
// Where the law protects players from being known again, as in Europe, it is a new one in each run. Only a server that says where the
// device is can bring that about; the owner of any other decides it for all players.
std::string MakeReportedId(const std::string& key, bool mayBeKnownAgain);
}
