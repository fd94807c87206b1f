#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"

#include <gtest/gtest.h>

#include <map>
#include <set>
#include <sstream>

namespace game
{
namespace
{
// The folders below src, from the ground up.
const std::vector<std::vector<std::string>> LEVELS{
    {"engine"},
    {"core"},
    {"app", "persistence", "localization", "audio", "platform", "ui/toolkit", "build", "helper", "films"},
    // Everybody may count on what they say of the player and of events; they themselves know the game.
    {"settings", "telemetry"},
    {"game", "ui/widgets", "menu", "collection", "ar", "ads", "network"},
    {"window", "main"},
};
constexpr int FOR_EVERYBODY = 3, GAME = 4;

// -1 for what isn't in one of the folders.
int LevelOf(const std::string& path)
{
    for (std::size_t level = 0; level < LEVELS.size(); ++level)
        for (const std::string& folder : LEVELS[level])
            if (path.starts_with(folder + "/"))
                return int(level);
    return -1;
}

// The files of src with what each includes, by their paths below it.
std::map<std::string, std::vector<std::string>> ReadIncludes()
{
    std::map<std::string, std::vector<std::string>> includes;
    const std::filesystem::path root = engine::ResourceFolders().front().parent_path() / "src";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
    {
        if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp")
            continue;
        auto& list = includes[std::filesystem::relative(entry.path(), root)];
        std::istringstream lines(engine::ReadText(entry.path()));
        constexpr std::string_view BEGIN = "#include \"";
        for (std::string line; std::getline(lines, line);)
            if (line.starts_with(BEGIN))
                list.push_back(line.substr(BEGIN.size(), line.rfind('"') - BEGIN.size()));
    }
    return includes;
}

// The highest level that a header leads to, by whatever it includes.
int Reach(const std::string& header, const std::map<std::string, std::vector<std::string>>& includes, std::set<std::string>& seen)
{
    int level = LevelOf(header);
    const auto found = includes.find(header);
    if (found != includes.end() && seen.insert(header).second)
        for (const std::string& next : found->second)
            level = std::max(level, Reach(next, includes, seen));
    return level;
}
}

TEST(LevelsTest, WhatLiesBelowIncludesNothingFromAbove)
{
    const auto includes = ReadIncludes();
    EXPECT_GT(includes.size(), 1000u);
    for (const auto& [file, headers] : includes)
    {
        const int level = LevelOf(file);
        EXPECT_GE(level, 0) << "src/" << file << " is in a folder without a level: add it to LEVELS";
        for (const std::string& header : headers)
        {
            const int included = LevelOf(header);
            const bool isForEverybody = level > 1 && included == FOR_EVERYBODY;
            EXPECT_TRUE(included <= level || isForEverybody || level == FOR_EVERYBODY)
                << "src/" << file << " lies below what it includes: " << header;
            std::set<std::string> seen;
            EXPECT_TRUE(!isForEverybody || level >= FOR_EVERYBODY || Reach(header, includes, seen) < GAME)
                << "src/" << file << " gets to the game through " << header;
        }
    }
}
}
