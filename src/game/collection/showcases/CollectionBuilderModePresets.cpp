/*
 * Finds a layout by its id in the list of presets: the first match wins, and the entries have to
 * be set, since the id is read through them.
 */
#include "game/collection/showcases/CollectionBuilderModePresets.h"

#include "game/collection/showcases/CollectionPreset.h"

namespace game
{
ENGINE_FIELDS(CollectionBuilderModePresets, m_Presets)

Ref<CollectionPreset> CollectionBuilderModePresets::GetPresetByID(ePreset id) const
{
    const auto found = std::ranges::find_if(m_Presets, [id](const auto& preset) { return preset->PresetID() == id; });
    return found == m_Presets.end() ? Ref<CollectionPreset>() : *found;
}
}
