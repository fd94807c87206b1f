/*
 * Passes each entry to the engine's log, then to any listeners. The tags reach the listeners only,
 * as separate words.
 */
#include "core/log/Depembo.h"

namespace game
{
namespace
{
PerRun<Depembo::DepemboLog> s_Logger;

// They stand apart by spaces, commas and semicolons, in any mix.
std::vector<std::string> SplitTags(std::string_view tags)
{
    constexpr std::string_view BETWEEN = " ,;\t\r\n";
    std::vector<std::string> words;
    for (std::size_t start = tags.find_first_not_of(BETWEEN); start != tags.npos; start = tags.find_first_not_of(BETWEEN, start))
    {
        // The last word has no separator after it, so the search gives npos, which is cut to the
        // text's size.
        const std::size_t end = std::min(tags.find_first_of(BETWEEN, start), tags.size());
        words.emplace_back(tags.substr(start, end - start));
        start = end;
    }
    return words;
}
}

Depembo::DepemboLog& Depembo::DepemboLogger() { return *s_Logger; }

void Depembo::Write(eLog kind, std::string_view tags, const std::string& message)
{
    engine::Log(kind, message);
    // Without listeners, the splitting and the stack trace are spared.
    if (!s_Logger->IsEmpty())
        s_Logger->Raise(SplitTags(tags), message, StackTrace());
}
}
