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
struct LocalizedFont;

// Gives the 3D text beside it another font in languages that its own can't write.
class LocalizedFontText : public Component
{
    ENGINE_CLASS(LocalizedFontText, Component)

public:
    // In the units of the font that stands here in most languages. Nothing changes where that one does.
    void SetCharacterSize(float characterSize);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    const LocalizedFont* FindReplacement() const;
    void Apply();
    void OnLocaleUpdated(const Locale&);

    Ref<TextMesh> m_TextMesh;
    // Before the first replacement.
    Ref<Font> m_InitialFont;
    float m_InitialCharacterSize = 0, m_InitialCharacterSizeMin = 0;
    Vector3 m_OriginalPosition;
};
}
