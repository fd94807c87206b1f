#pragma once

#include "engine/Engine.h"

namespace game
{
class GridObject;

// Makes the pieces of the game from their templates: nobody else does.
class BuilderItemLoader
{
public:
    // Such as "CedarTree" from "Prefabs/GridObjects/Toys/". All engines share one template and are told later who they are. None,
    // and an error in the log unless it is to be ignored, when there is no such piece.
    static Ref<GridObject> LoadGridObject(const std::string& itemId, const std::string& folderPath = {}, bool ignoreLogError = false);
};
}
