#pragma once

#include <string>

namespace game
{
// The name by which a server from outside knows the player, made of its own key and his id. An owner whom parents give the id finds the
// reports of their child by it. Nobody finds the id by the reports: it opens the child's account.
// Where the law protects players from being known again, as in Europe, it is a new one in each run. Only a server that says where the
// device is can bring that about; the owner of any other decides it for all players.
std::string MakeReportedId(const std::string& key, bool mayBeKnownAgain);
}
