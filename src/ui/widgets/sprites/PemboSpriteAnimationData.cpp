/*
 * Searches the clips from the front, so of two with the same name the place of the earlier is
 * returned.
 */
#include "ui/widgets/sprites/PemboSpriteAnimationData.h"

namespace game
{
ENGINE_FIELDS(PemboSpriteAnimationData, m_AnimationClips)

int PemboSpriteAnimationData::GetClipIdByName(std::string_view name) const
{
    const auto found = std::ranges::find(m_AnimationClips, name, &PemboSpriteAnimationClip::m_ClipName);
    return found == m_AnimationClips.end() ? -1 : int(found - m_AnimationClips.begin());
}
}
