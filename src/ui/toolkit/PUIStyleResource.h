#pragma once

#include "core/singletons/ScriptableSingleton.h"
#include "engine/base/Colour.h"

namespace game
{
// The colours of a canvas screen.
class PUIStyleResource : public Asset
{
    ENGINE_CLASS(PUIStyleResource, Asset)

public:
    Colour PrimaryColor() const { return m_PrimaryColor; }
    Colour NeutralColor() const { return m_NeutralColor; }
    Colour TextColor() const { return m_TextColor; }
    Colour BackgroundColor() const { return m_BackgroundColor; }

private:
    Colour m_PrimaryColor = BLACK, m_NeutralColor = WHITE, m_TextColor = BLACK, m_BackgroundColor = BLACK;
};

// Names the style of the screens that don't ask for another.
class PUIStyle : public ScriptableSingleton<PUIStyle>
{
    ENGINE_CLASS(PUIStyle, ScriptableSingleton<PUIStyle>)

public:
    static constexpr std::string_view RESOURCE_PATH = "UI/Styles/DefaultStyle";

    // None without the asset.
    static Ref<PUIStyleResource> Style() { return Instance() ? Instance()->m_StyleResource : nullptr; }

private:
    Ref<PUIStyleResource> m_StyleResource;
};
}
