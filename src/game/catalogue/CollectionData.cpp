#include "game/catalogue/CollectionData.h"

#include "core/json/JSONFile.h"
#include "engine/base/PerRun.h"

#include <map>

namespace game
{
namespace
{
constexpr std::pair<eGridObjectType, const char*> TRAYS[] = {
    {eGridObjectType::TRAIN, "ENGINES"}, {eGridObjectType::TRACK, "TRACK_TRAY"}, {eGridObjectType::STUNT, "STUNT_TRAY"},
    {eGridObjectType::TOY, "TOYS"},      {eGridObjectType::TERRAIN, "TERRAINS"},
};

struct sCatalogue
{
    bool m_IsInit = false;
    std::map<std::string, eGridObjectType, std::less<>> m_Trays;
};
engine::PerRun<sCatalogue> s_Catalogue;
}

void CollectionData::Initialize(bool forceInit)
{
    if (s_Catalogue->m_IsInit && !forceInit)
        return;
    JSONFile definition;
    definition.Initialize(TRAYS_DEFINITION_PATH);
    s_Catalogue->m_Trays.clear();
    // An item that lies in two trays counts for the later one.
    for (const auto& [type, key] : TRAYS)
        if (const ArrayList* const items = definition.Values().GetList(key))
            for (const std::string& item : ToList<std::string>(*items))
                s_Catalogue->m_Trays[item] = type;
    s_Catalogue->m_IsInit = true;
}

eGridObjectType CollectionData::GetTrayFromItem(std::string_view itemID)
{
    const auto found = s_Catalogue->m_Trays.find(itemID);
    return found == s_Catalogue->m_Trays.end() ? eGridObjectType::NONE : found->second;
}
}
