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
// The rooms of the house from the ground up: each knows itself and those before it. Folders in one row share a room. The longest that fits
// a file counts, so that "game/grid/board" is a room of its own below "game/grid".
const std::vector<std::vector<std::string>> ROOMS{
    {"engine"},
    {"core"},
    {"modules"},
    {"persistence"},
    {"localization"},
    {"device"},
    {"telemetry"},
    {"audio"},
    {"ui"},
    {"platform"},
    {"settings"},
    {"ads"},
    {"news"},
    {"game/catalogue"},
    {"game/grid/board"},
    {"game/reports"},
    {"game/grid"},
    {"game/track"},
    {"game/freedrive"},
    {"game/trains"},
    {"game/stunts"},
    {"game/builder"},
    {"game/collection"},
    {"game/scene"},
    {"game/menu"},
    {"game/start"},
    {"window"},
    {"main"},
    // Programs and a library of their own.
    {"build", "helper", "films"},
};
// There is no need for more.
constexpr int MOST_CLASSES_IN_A_CIRCLE = 17;

// -1 for what is in none.
int RoomOf(const std::string& path)
{
    int room = -1;
    std::size_t longest = 0;
    for (std::size_t i = 0; i < ROOMS.size(); ++i)
        for (const std::string& folder : ROOMS[i])
            if (folder.size() > longest && path.starts_with(folder + "/"))
            {
                room = int(i);
                longest = folder.size();
            }
    return room;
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

// A class has a header and one or several other files: BasicTrain.h, BasicTrain.cpp and BasicTrain.Stunts.cpp.
std::string ClassOf(const std::string& path)
{
    const std::size_t name = path.rfind('/') + 1;
    return path.substr(0, path.find('.', name));
}

using Classes = std::map<std::string, std::set<std::string>>;

// Each class with those of its room that it includes: circles never leave a room.
Classes ReadClasses()
{
    Classes classes;
    for (const auto& [file, headers] : ReadIncludes())
        for (const std::string& header : headers)
            if (RoomOf(header) == RoomOf(file) && ClassOf(header) != ClassOf(file))
                classes[ClassOf(file)].insert(ClassOf(header));
    return classes;
}

void Gather(const std::string& name, const Classes& classes, std::set<std::string>& known)
{
    if (const auto found = classes.find(name); found != classes.end())
        for (const std::string& next : found->second)
            if (known.insert(next).second)
                Gather(next, classes, known);
}
}

TEST(LevelsTest, EachRoomKnowsOnlyThoseBelowIt)
{
    const auto includes = ReadIncludes();
    EXPECT_GT(includes.size(), 1000u);
    for (const auto& [file, headers] : includes)
    {
        const int room = RoomOf(file);
        if (room < 0)
        {
            ADD_FAILURE() << "src/" << file << " is in a folder without a room: add it to ROOMS";
            continue;
        }
        for (const std::string& header : headers)
            if (RoomOf(header) > room)
                ADD_FAILURE() << "src/" << file << " lies below what it includes: " << header
                              << ". Let it raise an event that the other hears, or read a value that the other keeps below both.";
    }
}

TEST(LevelsTest, FewClassesKnowEachOtherInACircle)
{
    const Classes classes = ReadClasses();
    EXPECT_GT(classes.size(), 500u);
    Classes known;
    for (const auto& [name, others] : classes)
        Gather(name, classes, known[name]);
    for (const auto& [name, others] : known)
    {
        std::vector<std::string> circle;
        for (const std::string& other : others)
            if (const auto found = known.find(other); found != known.end() && found->second.contains(name))
                circle.push_back(other);
        ASSERT_LE(int(circle.size()), MOST_CLASSES_IN_A_CIRCLE)
            << "These know each other, directly or through others. The latest include among them has closed the circle: "
            << testing::PrintToString(circle);
    }
}
}
