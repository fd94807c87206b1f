#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"

namespace engine
{
class TextMesh;
}

namespace game
{
class PemboSprite;

// The name of the game on its first screens: a logo with a line above and one below. Some languages have a template of their own.
class LocalizedAppTitle : public Component
{
    ENGINE_CLASS(LocalizedAppTitle, Component)

public:
    static std::string GetTitleTemplateLocation();

    // What is called when the title has appeared and stood for a while.
    void Initialize(std::function<void()> onTitleShown);
    void FadeIn();
    void Show();
    void Hide();
    // Of the logo, in the world.
    void SetDepth(float depth);

protected:
    void OnFrame() override;

private:
    void SetAlpha(float alpha);

    Ref<PemboSprite> m_TitleLogo;
    Ref<TextMesh> m_UpperText, m_LowerText;
    // A picture in place of the lower text.
    Ref<PemboSprite> m_LowerTextRU;

    Timer m_TextColorationTimer{2}, m_ShowLogoTimer{1};
};
}
