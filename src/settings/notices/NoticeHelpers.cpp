/*
 * Fits parts of a notice to settings, language and screen. ESRBTag follows changes of the
 * settings, while the text sizes and the aspect ratio are applied once, on creation. The two
 * components that follow another rectangle set their height whenever OnRectChanged is called, and
 * share SetHeight for it.
 */
#include "settings/notices/NoticeHelpers.h"

#include "core/singletons/CoreServices.h"
#include "engine/render/Screen.h"
#include "localization/ILocalizationService.h"
#include "settings/screen/SettingsInitializer.h"

namespace game
{
ENGINE_FIELDS(ESRBTag, m_Tag)
ENGINE_FIELDS(AdjustTextBasedOnLocale, _textToAdjust, _overrideData)
ENGINE_FIELDS(AspectRatioHeightScaler)
ENGINE_FIELDS(RelativeHeightScaler, m_ContainerRect, m_PercentOfContainer)
ENGINE_FIELDS(UIScaleToParent)

namespace
{
Vector2 ScreenSize() { return {float(Screen::Width()), float(Screen::HEIGHT)}; }

// No change of its own, or each would ask for the next.
void SetHeight(Ref<RectTransform> rect, float height)
{
    if (const Vector2 size = rect->SizeDelta(); size.y != height)
        rect->SetSizeDelta({size.x, height});
}
}

void ESRBTag::OnCreate()
{
    SettingsInitializer::ConfigurationUpdated().AddOnce(this, &ESRBTag::OnConfigurationUpdated);
    // Shows the present state at once, without waiting for the next change.
    UpdateTag();
}

// Otherwise the event would keep a handler of a component that is gone.
void ESRBTag::OnDestroy() { SettingsInitializer::ConfigurationUpdated().Remove(this, &ESRBTag::OnConfigurationUpdated); }

void ESRBTag::UpdateTag()
{
    const Ref<SettingsConfiguration> configuration = SettingsInitializer::Configuration();
    // Without a configuration the tag is hidden.
    if (m_Tag)
        m_Tag->Owner()->SetActive(configuration && configuration->ShowESRB());
}

void AdjustTextBasedOnLocale::OnCreate()
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->GetLocale() : std::nullopt;
    // With no locale known, the text keeps the sizes that it has.
    if (!locale || !_textToAdjust)
        return;
    const auto fits = [&](const TextOverrideData& data)
    { return data.LocaleId == locale->ID() && DeviceOrientationMatches(data.Orientation, ScreenSize()); };
    // Language and screen shape both have to match, so one language can have an entry for each
    // shape.
    const auto found = std::ranges::find_if(_overrideData, fits);
    if (found == _overrideData.end())
        return;
    _textToAdjust->SetFontData(&sFontData::m_FontSize, found->FontSize);
    _textToAdjust->SetFontData(&sFontData::m_MinSize, found->MinTextSize);
    _textToAdjust->SetFontData(&sFontData::m_MaxSize, found->MaxTextSize);
}

void AspectRatioHeightScaler::OnCreate()
{
    const Ref<RectTransform> rect = RectOf(Owner());
    // On a screen of 1000 by 2000 a height of 100 becomes 200 and the width delta 0; a wide screen
    // changes nothing. A second call would double the height again, so it belongs in OnCreate.
    rect->SetSizeDelta(Scale(rect->SizeDelta(), ScreenSize()));
}

void RelativeHeightScaler::CacheCurrentValues()
{
    if (m_ContainerRect)
        m_PercentOfContainer = RectOf(Owner())->SizeDelta().y / m_ContainerRect->SizeDelta().y;
}

void RelativeHeightScaler::OnRectChanged()
{
    if (m_ContainerRect)
        SetHeight(RectOf(Owner()), m_ContainerRect->SizeDelta().y * m_PercentOfContainer);
}

void UIScaleToParent::OnRectChanged()
{
    // If the parent has no RectTransform, the height stays as it is.
    if (const Ref<RectTransform> parent = RectOf(Owner()->Parent()))
        SetHeight(RectOf(Owner()), parent->SizeDelta().y);
}
}
