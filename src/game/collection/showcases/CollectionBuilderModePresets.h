#pragma once

#include "engine/Engine.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class CollectionPreset;

// The little layouts on which the collection shows tracks and stunts.
class CollectionBuilderModePresets : public Component
{
    ENGINE_CLASS(CollectionBuilderModePresets, Component)

public:
    using ePreset = eCollectionPreset;

    const std::vector<Ref<CollectionPreset>>& Presets() const { return m_Presets; }
    // None when there is no such layout.
    Ref<CollectionPreset> GetPresetByID(ePreset id) const;

private:
    std::vector<Ref<CollectionPreset>> m_Presets;
};
}
