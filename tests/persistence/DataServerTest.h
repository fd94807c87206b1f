#pragma once

#include "tests/support/GameTest.h"

#include <map>

namespace game
{
// Signed as the maker's data server does it.
std::string SignedDocument(std::string_view document);
// What it says to whoever asks for these documents, by their keys.
std::string SignedAnswer(const std::map<std::string, std::string>& documents);

// The game knows a data server, for which the test answers. Without an address it has only the key.
class DataServerTest : public GameTest
{
protected:
    void BelieveServer(const std::string& address);
};
}
