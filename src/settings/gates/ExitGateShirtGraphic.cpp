/*
 * Puts a picture on a shirt and makes it fully opaque again.
 */
#include "settings/gates/ExitGateShirtGraphic.h"

namespace game
{
ENGINE_FIELDS(ExitGateShirtGraphic, m_TargetImage)

void ExitGateShirtGraphic::SetSprite(Ref<Texture> texture)
{
    m_TargetImage->SetSprite({.m_Texture = texture});
    SetAlpha(1);
}
}
