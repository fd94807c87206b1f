#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"

#include <gtest/gtest.h>

#include <sstream>

namespace game
{
namespace
{
// The folders below src, from the ground up.
const std::vector<std::vector<std::string>> LEVELS{
    {"engine"},
    {"core"},
    {"app", "persistence", "localization", "audio", "platform", "ui/toolkit"},
    // Everybody may count on what they say of the player and of events; they themselves know the game.
    {"settings", "telemetry"},
    {"game", "ui/widgets", "menu", "collection", "ar", "ads", "network"},
    {"window", "main"},
};
constexpr int FOR_EVERYBODY = 3;

// -1 for what isn't ours.
int LevelOf(const std::string& path)
{
    for (std::size_t level = 0; level < LEVELS.size(); ++level)
        for (const std::string& folder : LEVELS[level])
            if (path.starts_with(folder + "/"))
                return int(level);
    return -1;
}
}

TEST(LevelsTest, WhatLiesBelowIncludesNothingFromAbove)
{
    const std::filesystem::path root = engine::ResourceFolders().front().parent_path() / "src";
    int count = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
    {
        if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp")
            continue;
        const std::string file = std::filesystem::relative(entry.path(), root);
        const int level = LevelOf(file);
        std::istringstream lines(engine::ReadText(entry.path()));
        for (std::string line; std::getline(lines, line);)
        {
            constexpr std::string_view BEGIN = "#include \"";
            if (!line.starts_with(BEGIN))
                continue;
            const int included = LevelOf(line.substr(BEGIN.size()));
            const bool isForEverybody = level > 1 && included == FOR_EVERYBODY;
            EXPECT_TRUE(level < 0 || included <= level || isForEverybody || level == FOR_EVERYBODY)
                << "src/" << file << " lies below what it includes: " << line;
            ++count;
        }
    }
    EXPECT_GT(count, 1000);
}
}
