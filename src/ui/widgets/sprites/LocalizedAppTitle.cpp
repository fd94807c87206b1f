/*
 * Fades in the app's title, holds it for a while and then tells the caller. Two timers run one
 * after the other: the first drives the opacity, and its end starts the second, whose end calls
 * the given function. Initialize must come before FadeIn, since it connects them, and OnFrame
 * moves both.
 */
#include "ui/widgets/sprites/LocalizedAppTitle.h"

#include "core/singletons/CoreServices.h"
#include "engine/text/TextMesh.h"
#include "localization/ILocalizationService.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(LocalizedAppTitle, m_TitleLogo, m_UpperText, m_LowerText, m_LowerTextRU)

std::string LocalizedAppTitle::GetTitleTemplateLocation()
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->GetLocale() : std::nullopt;
    const std::string id = locale ? locale->ID() : "";
    // Only these exact IDs have a title of their own: "zh-Hant" leads to "LocalizedAppTitle_ZH",
    // "de" to "LocalizedAppTitle_Default". A missing service or locale also ends at "Default".
    const std::string_view ending = id == "it" ? "IT" : id == "ru" ? "RU" : id == "zh" || id == "zh-Hant" ? "ZH" : "Default";
    return "Prefabs/LocalizedTitles/LocalizedAppTitle_" + std::string(ending);
}

void LocalizedAppTitle::Initialize(std::function<void()> onTitleShown)
{
    m_TextColorationTimer.m_IsHandlingPauseManager = m_ShowLogoTimer.m_IsHandlingPauseManager = true;
    m_TextColorationTimer.m_OnUpdate = [this] { SetAlpha(m_TextColorationTimer.Ratio()); };
    m_TextColorationTimer.m_OnDone = [this]
    {
        // Makes the title fully opaque, whatever ratio the last update gave.
        SetAlpha(1);
        m_ShowLogoTimer.Start();
    };
    m_ShowLogoTimer.m_OnDone = std::move(onTitleShown);
}

void LocalizedAppTitle::OnFrame()
{
    m_TextColorationTimer.Update();
    m_ShowLogoTimer.Update();
}

void LocalizedAppTitle::FadeIn()
{
    // Made transparent before it is shown, so that it does not flash up at its former opacity.
    SetAlpha(0);
    Show();
    m_TextColorationTimer.Start();
}

void LocalizedAppTitle::SetAlpha(float alpha)
{
    m_TitleLogo->SetAlpha(alpha);
    for (const Ref<TextMesh>& text : {m_UpperText, m_LowerText})
        if (text)
            text->SetColour(text->GetColour().WithAlpha(alpha));
    // The Russian lower line is faded only where the ordinary one is not set.
    if (!m_LowerText && m_LowerTextRU)
        m_LowerTextRU->SetAlpha(alpha);
}

void LocalizedAppTitle::Show() { m_TitleLogo->Owner()->SetActive(true); }
void LocalizedAppTitle::Hide() { m_TitleLogo->Owner()->SetActive(false); }

void LocalizedAppTitle::SetDepth(float depth)
{
    const Ref<SceneObject> logo = m_TitleLogo->Owner();
    logo->SetPosition({logo->Position().x, logo->Position().y, depth});
}
}
