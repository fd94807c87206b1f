#include "game/builder/layout/GridLoader.h"

#include "core/files/PutAside.h"
#include "core/json/JSONFile.h"
#include "core/json/PemboJson.h"
#include "core/log/Depembo.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "persistence/saving/SaveManager.h"

#include <sstream>

namespace game
{
using Global::BuilderModeSaveData;
using Global::FTUXData;

namespace
{
constexpr std::string_view STORE_ID = "BUILDER_STORE";
constexpr const char* STORE_MAPS_PATH = "Configs/BuilderStoreMaps/";

// No layout is larger than that: one that says so is damaged.
constexpr int MOST_TILES_ON_A_SIDE = 50;
constexpr int MOST_OBJECTS = 1000;

bool IsWhole(const Hashtable& layout)
{
    const auto isWithin = [&](const char* key, int least, int most)
    {
        const int number = layout.TryGetValue<int>(key).value_or(0);
        return number >= least && number <= most;
    };
    return isWithin("GridWidth", 1, MOST_TILES_ON_A_SIDE) && isWithin("GridDepth", 1, MOST_TILES_ON_A_SIDE) &&
           isWithin("RoamingIndexCount", 0, MOST_OBJECTS) && isWithin("TrainCount", 0, MOST_OBJECTS);
}

Hashtable ReadMap(const std::string& path)
{
    JSONFile map;
    map.Initialize(path);
    return map.Values();
}

std::string TryRead(const std::string& id)
{
    if (const auto unwritten = LayoutFiles::Unwritten().find(id); unwritten != LayoutFiles::Unwritten().end())
        return unwritten->second;
    try
    {
        return ReadText(LayoutFiles::GetCustomFilePath(id));
    }
    catch (const FileError& error)
    {
        Depembo::LogError(std::string("A layout can't be read: ") + error.what());
        return {};
    }
}

// What the child has built. A damaged file is put aside, so that the next one doesn't take its place; then there is none.
Hashtable ReadSaved(const std::string& id)
{
    if (!LayoutFiles::DoesBuilderModeIdExist(id, true))
        return {};
    const Hashtable layout = PemboJson::hashtableFromJson(TryRead(id));
    if (IsWhole(layout))
        return layout;
    try
    {
        Depembo::LogError("A damaged layout was put aside as " + PutAside(LayoutFiles::GetCustomFilePath(id)).string());
    }
    catch (const FileError& error)
    {
        Depembo::LogError(std::string("A damaged layout can't be put aside: ") + error.what());
    }
    return {};
}

// The packaged map that stands in until the child has changed the layout. Empty for the child's own, and for blueprints.
std::string FindMap(const std::string& id)
{
    if (BuilderModeSaveData::IsShowcaseBuilderModeUnlocked(id))
        return BuilderModeSaveData::ShowCaseMapPath() + id;
    if (id.find(FTUXData::FtuxMapName()) != std::string::npos)
        return FTUXData::FtuxMapPath();
    return id.find(STORE_ID) != std::string::npos ? STORE_MAPS_PATH + id : "";
}
}

Hashtable GridLoader::FindLayout(const std::string& id)
{
    if (!IsIdSafe(id))
        return {};
    // Greetings are always as they were made.
    if (std::ranges::find(BuilderModeSaveData::INTRO_BUILDER_MODE_IDS, id) != BuilderModeSaveData::INTRO_BUILDER_MODE_IDS.end())
        return ReadMap(BuilderModeSaveData::IntroMapPath() + id);
    const Hashtable saved = ReadSaved(id);
    return saved.empty() ? ReadMap(FindMap(id)) : saved;
}

// Besides what lies there, a layout tells only numbers.
bool GridLoader::IsFileEmpty(const std::string& id)
{
    const auto isNothing = [](const Hashtable::sMember& member)
    {
        const Hashtable* const entry = member.Value.As<Hashtable>();
        return entry ? entry->GetText("SnapObject") == "None" : member.Value.As<double>() != nullptr;
    };
    // Whatever lies there has a type. With hundreds of layouts, taking each apart would be felt.
    if (TryRead(id).find("\"ObjectType\"") != std::string::npos)
        return false;
    const Hashtable layout = FindLayout(id);
    return !layout.empty() && std::ranges::all_of(layout, isNothing);
}

// The map of a blueprint. One that was begun on a screen of another shape goes on with the map for that.
Hashtable GridLoader::FindGuide(const std::string& id, const Hashtable& begun)
{
    const Hashtable guide = ReadMap(BuilderModeSaveData::BlueprintMapPath() + id);
    const auto fits = [&](const Hashtable& map)
    {
        return std::ranges::all_of(std::array{"GridWidth", "GridDepth"},
                                   [&](const char* key) { return map.TryGetValue<int>(key) == begun.TryGetValue<int>(key); });
    };
    if (begun.empty() || fits(guide))
        return guide;
    for (const char* const screen : {"IpadMode/", "IphoneMode/"})
        if (const Hashtable other = ReadMap(BuilderModeSaveData::BLUEPRINT_BASE_PATH + std::string(screen) + id); fits(other))
            return other;
    return guide;
}
}
