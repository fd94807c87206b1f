#pragma once

#include "engine/base/Fields.h"
#include "game/catalogue/GameEnums.h"

#include <map>
#include <string>
#include <vector>

namespace game::Global
{
// What is known of pieces without looking at them. content/toy and content/piece write it, from toybox.txt and the models.
struct GridObjectData
{
    static constexpr const char* PATH = "Configs/GridObjectData";
    static const GridObjectData& Get();

    // Trains drive through them below a roof.
    std::vector<std::string> ROOFTOP_GRID_OBJECTS;
    // The little layouts on which the collection shows stunts.
    std::map<std::string, eCollectionPreset, std::less<>> PRESETS;
    // Some items have several parts, which are won together: by the name of the whole.
    std::map<std::string, std::vector<std::string>, std::less<>> WHOLES;
    ENGINE_RECORD(ROOFTOP_GRID_OBJECTS, PRESETS, WHOLES)
};
}
