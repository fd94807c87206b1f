#pragma once

#include "engine/Engine.h"

namespace game
{
class CollectionPreset;

// The little layouts on which the collection shows tracks and stunts.
class CollectionBuilderModePresets : public Component
{
    ENGINE_CLASS(CollectionBuilderModePresets, Component)

public:
    enum class ePreset
    {
        SIX_TILE_LOOP,
        EIGHT_TILE_LOOP,
        FIVE_TILE_STRAIGHT,
        SEVEN_TILE_STRAIGHT,
        STUNT_TILE,
        NOT_FOUND,
        FIVE_TILE_STRAIGHT_JUMP,
    };

    const std::vector<Ref<CollectionPreset>>& Presets() const { return m_Presets; }
    // None when there is no such layout.
    Ref<CollectionPreset> GetPresetByID(ePreset id) const;

private:
    std::vector<Ref<CollectionPreset>> m_Presets;
};
}
