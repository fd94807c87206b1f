#pragma once

#include "game/catalogue/GameEnums.h"

#include <string>
#include <string_view>

namespace game
{
// Which tray each item lies in, as the tray definition has it.
class CollectionData
{
public:
    static constexpr const char* TRAYS_DEFINITION_PATH = "Configs/TraysDefinition";

    // Reads the definition once, or again when it is forced to.
    static void Initialize(bool forceInit);
    // By the item's asset name, such as "StandardLoopVertical". NONE for one that lies in no tray.
    static eGridObjectType GetTrayFromItem(std::string_view itemID);
};
}
