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
// Inside a room, a folder and what lies in it know each other. Folders side by side know each other only where they are one thing in
// several folders.
const std::vector<std::set<std::string>> ONE_THING{
    // Templates hold what scenes are made of, and scenes are loaded from templates.
    {"engine/resources", "engine/scene"},
    // Which settings hold depends on the device, and how the device is known is a setting.
    {"persistence/cloud", "persistence/configuration", "persistence/dataserver", "persistence/device", "persistence/saving",
     "persistence/time"},
    // The way from screen to screen, with what covers it and what it asks.
    {"ui/dialogs", "ui/flow", "ui/loading"},
    // The button is there for the hub, which says what it shows.
    {"news/button", "news/hub", "news/hub/configuration"},
    // Ground lies under every piece, and is one itself until something stands on it.
    {"game/grid/pieces", "game/grid/terrains"},
    // Cars meet others while they drive, and show it.
    {"game/trains/contacts", "game/trains/driving", "game/trains/looks"},
    // The screen leads into the room, and what is found there fills the screen's gears.
    {"game/scene/hud", "game/scene/room"},
    // The menu flies to its booklets and layouts, and they call it back.
    {"game/menu/booklets", "game/menu/carousel", "game/menu/view"},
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

// By their paths below the folder, the files with the words that follow this at the beginning of a line. What is only declared there is
// left out.
std::map<std::string, std::vector<std::string>> ReadWords(std::string_view folder, std::string_view begin)
{
    std::map<std::string, std::vector<std::string>> words;
    const std::filesystem::path root = engine::ResourceFolders().front().parent_path() / folder;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
    {
        if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp")
            continue;
        auto& list = words[std::filesystem::relative(entry.path(), root)];
        std::istringstream lines(engine::ReadText(entry.path()));
        for (std::string line; std::getline(lines, line);)
            if (line.starts_with(begin) && !line.ends_with(';'))
                list.push_back(line.substr(begin.size(), line.find_first_of("\" ", begin.size()) - begin.size()));
    }
    return words;
}

// The files of src with what each includes, by their paths below it.
std::map<std::string, std::vector<std::string>> ReadIncludes() { return ReadWords("src", "#include \""); }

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

namespace
{
std::string FolderOf(const std::string& path) { return path.substr(0, path.rfind('/')); }

bool BelongTogether(const std::string& one, const std::string& other)
{
    return (one + "/").starts_with(other + "/") || (other + "/").starts_with(one + "/") ||
           std::ranges::any_of(ONE_THING, [&](const auto& folders) { return folders.contains(one) && folders.contains(other); });
}
}

TEST(LevelsTest, FoldersSideBySideDoNotKnowEachOther)
{
    // The includes from one folder to another.
    std::map<std::pair<std::string, std::string>, std::vector<std::string>> known;
    for (const auto& [file, headers] : ReadIncludes())
        for (const std::string& header : headers)
            known[{FolderOf(file), FolderOf(header)}].push_back("src/" + file + " includes " + header);
    for (const auto& [folders, includes] : known)
    {
        const auto& [from, to] = folders;
        const auto back = known.find({to, from});
        // The fewer are the fault.
        if (back != known.end() && !BelongTogether(from, to) && std::pair(includes.size(), from) < std::pair(back->second.size(), to))
            ADD_FAILURE() << to << " knows " << from << " already, so these must not be: " << testing::PrintToString(includes)
                          << ". Move what is asked for to where both may know it, or let it raise an event.";
    }
    for (const std::set<std::string>& folders : ONE_THING)
        for (const std::string& folder : folders)
            EXPECT_TRUE(
                std::ranges::any_of(folders, [&](const std::string& other)
                                    { return other != folder && known.contains({folder, other}) && known.contains({other, folder}); }))
                << folder << " has come apart from the others by now: take it out of ONE_THING";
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

// Unless both are in unnamed namespaces, the linker keeps one of them and gives it to those who mean the other, too.
TEST(LevelsTest, NoTypeOfATestIsCalledLikeAnother)
{
    std::map<std::string, std::string> places;
    for (const std::string folder : {"src", "tests"})
        for (const std::string_view kind : {"class ", "struct ", "enum class "})
            for (const auto& [file, types] : ReadWords(folder, kind))
                for (const std::string& type : types)
                    if (const auto [place, isNew] = places.emplace(type, folder + "/" + file); !isNew && folder == "tests")
                        ADD_FAILURE() << type << " in tests/" << file << " is called like the one in " << place->second
                                      << ": give it another name";
}
}
