#pragma once

#include "game/catalogue/GameEnums.h"

#include <string>
#include <string_view>
#include <vector>

namespace game
{
// The catalogue of all that can be collected and placed, by asset names such as "StandardLoopVertical": in which tray it
// lies, where its template is, and how the collection shows it.
class CollectionData
{
public:
    // Reads the trays once, or again when it is forced to.
    static void Initialize(bool forceInit);

    // NONE for an item that lies in no tray.
    static eGridObjectType GetTrayFromItem(std::string_view itemID);
    // The folder of its template; empty for an unknown item.
    static std::string GetTemplatePathForItem(std::string_view itemID);
    static std::string GetTemplatePathFromTrayType(eGridObjectType type);

    // The little layout in which the collection shows an item. Of one with several parts the part that is shown takes its place.
    static eCollectionPreset GetPresetForObject(std::string& objectID);
};
}
