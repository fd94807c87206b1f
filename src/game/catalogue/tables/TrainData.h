#pragma once

#include "core/extensions/FixedMap.h"
#include "game/catalogue/GameEnums.h"

#include <string_view>

namespace game::Global
{
struct TrainData
{
    // The asset name of a skin goes behind it.
    static constexpr const char* SKIN_MATERIALS_PATH = "Materials/Trains/";
    static constexpr const char* BASE_TRAIN_PATH = "Prefabs/GridObjects/Trains/";
    static constexpr const char* BASE_WAGON_PATH = "Prefabs/GridObjects/Wagons/";
    static constexpr const char* BASE_TRAIN_NAME = "BaseTrain";
    static constexpr const char* BASE_WAGON_NAME = "BaseWagon";
    // On one board.
    static constexpr std::size_t MAX_NUMBER_OF_TRAINS = 3;

    // The character that wears a skin; NONE for none.
    static eEngineArcheType TRAIN_TO_ARCHTYPE(eEngineId skin);
    // The character that lives in the world of a pack.
    static constexpr auto PACK_DEFINITION_TRAIN_ARCHETYPE = MakeFixedMap<std::string_view, eEngineArcheType>({
        {"COUNTRYSIDE", eEngineArcheType::CHUFFO},
        {"WINTER_WONDERLAND", eEngineArcheType::FERROW},
        {"SPOOKY_FOREST", eEngineArcheType::WENDLE},
        {"AQUA_PARK", eEngineArcheType::VELMORE},
        {"JURASSIC_COVE", eEngineArcheType::RUSKO},
        {"CITY_BLOCK", eEngineArcheType::NOBBEL},
        {"MAGICAL_KINGDOM", eEngineArcheType::GRIMBLE},
        {"COASTER_CITY", eEngineArcheType::SAFFRA},
        {"MINI_PACK_1", eEngineArcheType::COGWORT},
        {"MINI_PACK_2", eEngineArcheType::KAZUMO},
        {"MINI_PACK_3", eEngineArcheType::OBRAK},
        {"MINI_PACK_4", eEngineArcheType::ZINNA},
    });

    // A train's speed is the base speed times a factor. It starts at 1, and more engines, boosts and toys in the way change it.
    struct Speed
    {
        static constexpr float BASE_SPEED_VALUE = 2;
        static constexpr float MAX_SPEED_FACTOR_NO_BOOST = 1.5f;
        static constexpr float MAX_SPEED_FACTOR_WITH_BOOST = 2.25f;
        // For each wagon, each engine but the first, and each toy that is being pushed.
        static constexpr float WAGON_SLOW_DOWN_FACTOR = 0;
        static constexpr float ENGINE_SPEED_UP_FACTOR = 0.25f;
        static constexpr float TOY_SLOW_DOWN_FACTOR = 0.4f;
        // A boost counts fully at first, and fades during its last seconds.
        static constexpr float BOOST_SPEED_UP_FACTOR = 0.75f;
        static constexpr float BOOST_SPEED_UP_DURATION = 4;
        static constexpr float BOOST_SPEED_UP_EXPIRED_DURATION = 3;
        static constexpr int MAX_NUMER_OF_BOOSTS = 3;
    };
};
}
