/*
 * Picks the picture whose name fits the player's language and hands it to a PemboSprite. OnCreate
 * fetches that sprite and localizes the stored base name; later calls of Localize can change it.
 */
#include "ui/widgets/sprites/LocalizedSprite.h"

#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"
#include "localization/XmlContentProvider.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(LocalizedSprite, m_SpriteBaseName, m_FallbackLanguage)

void LocalizedSprite::OnCreate()
{
    m_Sprite = Get<PemboSprite>();
    Localize(m_SpriteBaseName);
}

std::string LocalizedSprite::GetLocalizedName(const std::string& spriteBaseName, bool useOldLocale)
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->GetLocale() : std::nullopt;
    if (!locale)
        return spriteBaseName;
    return spriteBaseName + (useOldLocale ? XmlContentProvider::GetPemboLocaleID(*locale) : locale->ID());
}

void LocalizedSprite::Localize(const std::string& spriteName)
{
    if (!spriteName.empty())
        m_SpriteBaseName = spriteName;
    // Before OnCreate there is no sprite yet: the base name is kept, and OnCreate uses it.
    if (!m_Sprite || m_SpriteBaseName.empty())
        return;
    const Ref<PemboSpriteAtlasData> atlas = m_Sprite->AtlasData();
    std::string name = GetLocalizedName(m_SpriteBaseName, true);
    if (atlas && !atlas->Has(name))
    {
        name = GetLocalizedName(m_SpriteBaseName, false);
        // Both endings are missing, so the fallback is tried; if that is missing too, SwitchSprite
        // takes the atlas's first picture.
        if (!atlas->Has(name) && !m_FallbackLanguage.empty())
            name = m_SpriteBaseName + m_FallbackLanguage;
    }
    m_Sprite->SwitchSprite(name);
}
}
