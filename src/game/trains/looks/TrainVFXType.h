#pragma once

#include "engine/base/Enum.h"

namespace game
{
// What can shine, spark and smoke about a car. Boosters and crash walls store the names.
enum class eTrainVFXType
{
    NONE,
    BOOST,
    BOOST_CAPE,
    LEFT_SKID_SPARKS,
    RIGHT_SKID_SPARKS,
    LEFT_LANDING_SPARKS,
    RIGHT_LANDING_SPARKS,
    CRASH_TRAIN,
    FACE_COLLISION,
    APPEAR,
    DISAPPEAR,
    LEFT_SNOW,
    RIGHT_SNOW,
    LEFT_WATER,
    RIGHT_WATER,
    CLEAN_SPARKLES,
    LIGHTNING,
    WARPSPACE,
    WARPSPACE_TRAILS,
};
}
