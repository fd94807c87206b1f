/*
 * Makes a material from the shader when enabled and copies each picture of the camera through it,
 * logging an error if that fails.
 */
#include "ui/cameras/GrayscaleContrastEffect.h"

#include "engine/render/Screen.h"

namespace game
{
ENGINE_FIELDS(GrayscaleContrastEffect, m_Shader)

void GrayscaleContrastEffect::OnEnable()
{
    m_Material = Material::Make(m_Shader);
    if (!m_Material)
        LogError("Could not create value-contrast material.");
}

void GrayscaleContrastEffect::OnPictureDrawn(Ref<Texture> from, Ref<Texture> to) { Screen::Copy(from, to, m_Material); }
}
