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

// The folders below src/game, and whom each may know beside itself.
const std::map<std::string, std::set<std::string>> GAME_FOLDERS{
    {"catalogue", {}},
    {"grid", {"catalogue"}},
    {"track", {"catalogue", "grid"}},
    {"trains", {"catalogue", "grid", "track"}},
    {"stunts", {"catalogue", "grid", "track", "trains"}},
    {"freedrive", {"catalogue", "grid", "track"}},
    {"builder", {"catalogue", "grid", "track", "trains", "stunts", "freedrive"}},
    {"scene", {"catalogue", "grid", "track", "trains", "stunts", "freedrive", "builder"}},
    {"start", {"catalogue", "grid", "track", "trains", "stunts", "freedrive", "builder", "scene"}},
};
// Classes of the game that know each other, directly or through others. There is no need for more.
constexpr std::size_t MOST_IN_CIRCLES = 15;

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

// "grid" for what lies in game/grid. Empty for what is no part of the game.
std::string GameFolderOf(const std::string& path)
{
    constexpr std::string_view GAME_PATH = "game/";
    return path.starts_with(GAME_PATH) ? path.substr(GAME_PATH.size(), path.find('/', GAME_PATH.size()) - GAME_PATH.size()) : "";
}

// A class has a header and one or several other files: BasicTrain.h, BasicTrain.cpp and BasicTrain.Stunts.cpp.
std::string ClassOf(const std::string& path)
{
    const std::size_t name = path.rfind('/') + 1;
    return path.substr(0, path.find('.', name));
}

// Each class of the game with those that it includes.
std::map<std::string, std::set<std::string>> ReadClasses()
{
    std::map<std::string, std::set<std::string>> classes;
    for (const auto& [file, headers] : ReadIncludes())
        if (!GameFolderOf(file).empty())
            for (const std::string& header : headers)
                if (!GameFolderOf(header).empty() && ClassOf(header) != ClassOf(file))
                    classes[ClassOf(file)].insert(ClassOf(header));
    return classes;
}

void Gather(const std::string& name, const std::map<std::string, std::set<std::string>>& classes, std::set<std::string>& known)
{
    if (const auto found = classes.find(name); found != classes.end())
        for (const std::string& next : found->second)
            if (known.insert(next).second)
                Gather(next, classes, known);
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

TEST(LevelsTest, PartsOfTheGameKnowOnlyThoseBelowThem)
{
    for (const auto& [file, headers] : ReadIncludes())
        if (const std::string folder = GameFolderOf(file); !folder.empty())
        {
            ASSERT_TRUE(GAME_FOLDERS.contains(folder)) << "src/" << file << " is in a folder without a level: add it to GAME_FOLDERS";
            for (const std::string& header : headers)
                if (const std::string other = GameFolderOf(header); !other.empty() && other != folder)
                    EXPECT_TRUE(GAME_FOLDERS.at(folder).contains(other))
                        << "src/" << file << " lies below what it includes: " << header << ". Let it raise an event that the other hears.";
        }
}

TEST(LevelsTest, FewClassesOfTheGameKnowEachOtherInCircles)
{
    const auto classes = ReadClasses();
    EXPECT_GT(classes.size(), 200u);
    std::vector<std::string> inCircles;
    for (const auto& [name, others] : classes)
    {
        std::set<std::string> known;
        Gather(name, classes, known);
        if (known.contains(name))
            inCircles.push_back(name);
    }
    EXPECT_LE(inCircles.size(), MOST_IN_CIRCLES) << testing::PrintToString(inCircles);
}
}
