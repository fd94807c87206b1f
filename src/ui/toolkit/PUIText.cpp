#include "ui/toolkit/PUIText.h"

#include "core/CoreServices.h"
#include "localization/ILocalizationService.h"

namespace game
{
ENGINE_FIELDS(PUIText, m_LocalizationKey)

std::string LocalizedText(const std::string& key, const std::string& defaultValue)
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    return localization && !key.empty() ? localization->GetText(key, defaultValue) : defaultValue;
}

void PUIText::OnCreate()
{
    Super::OnCreate();
    if (!m_LocalizationKey.empty())
        SetLocalizationKey(m_LocalizationKey);
}

void PUIText::SetLocalizationKey(std::string key)
{
    m_LocalizationKey = std::move(key);
    SetText(LocalizedText(m_LocalizationKey, GetText()));
}

void PUIText::SetValue(const std::string& value)
{
    m_LocalizationKey.clear();
    SetText(value);
}
}
