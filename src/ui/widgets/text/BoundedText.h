#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"

namespace engine
{
class TextMesh;
}

namespace game
{
// Fits the 3D text beside it into the box collider there, in whatever language: broken into lines or in one, and smaller where it
// would not fit.
class BoundedText : public Component
{
    ENGINE_CLASS(BoundedText, Component)

public:
    // Its text has been fitted anew.
    Event<> OnTextRefreshed;

    virtual void UpdateText(const std::string& text);
    // Fits the present text again.
    void Refresh();
    // As it is shown, with its line feeds.
    const std::string& CurrentText() const { return m_CurrentText; }
    void SetTextColor(Colour colour);
    // Every new text begins with it.
    float DefaultCharacterSize() const { return m_DefaultCharacterSize; }
    void SetDefaultCharacterSize(float size) { m_DefaultCharacterSize = size; }
    float CharacterSizeMin() const { return m_CharacterSizeMin; }
    void SetCharacterSizeMin(float size) { m_CharacterSizeMin = size; }

protected:
    void OnStart() override { Initialize(); }
    void OnLateFrame() override;
    // Once, by itself.
    void Initialize();

private:
    void Fit(Vector3 size);
    void FitLines(Vector2 box);

    bool m_IsMultiline = false;
    float m_CharacterSizeMin = 0.02f;
    // So much smaller it gets each time that it is too high.
    float m_MultilineCharacterSizeStep = 0.5f;
    Colour m_TextColor;
    bool m_IgnoreTextColor = false;

    Ref<TextMesh> m_TextMesh;
    float m_DefaultCharacterSize = 0;
    // Before it was broken into lines.
    std::string m_Text;
    std::string m_CurrentText;
    bool m_IsInitialized = false;
};
}
