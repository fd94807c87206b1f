#pragma once

#include "engine/Engine.h"
#include "localization/Locale.h"

namespace engine
{
class Font;
class TextMesh;
}

namespace game
{
// Gives the 3D text beside it another font in languages that its own can't write.
class LocalizedFontText : public Component
{
    ENGINE_CLASS(LocalizedFontText, Component)

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Apply();
    void OnLocaleUpdated(const Locale&);

    Ref<TextMesh> m_TextMesh;
    // Before the first replacement.
    Ref<Font> m_InitialFont;
    float m_InitialCharacterSize = 0, m_InitialCharacterSizeMin = 0;
    Vector3 m_OriginalPosition;
};
}
