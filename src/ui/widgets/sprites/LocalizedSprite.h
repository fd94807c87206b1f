#pragma once

#include "engine/Engine.h"

namespace game
{
class PemboSprite;

// Shows the variant of a picture for the language of the player. In the atlas their names end in that: "TitleFR" or "Titlefr".
class LocalizedSprite : public Component
{
    ENGINE_CLASS(LocalizedSprite, Component)

public:
    const std::string& SpriteBaseName() const { return m_SpriteBaseName; }
    // An empty name keeps the picture that it has.
    void Localize(const std::string& spriteName);
    // Old names end in languages as the oldest versions of the game wrote them, such as ES_LA.
    static std::string GetLocalizedName(const std::string& spriteBaseName, bool useOldLocale);

protected:
    void OnCreate() override;

private:
    Ref<PemboSprite> m_Sprite;
    std::string m_SpriteBaseName;
    // What the name ends in for languages without a variant.
    std::string m_FallbackLanguage;
};
}
