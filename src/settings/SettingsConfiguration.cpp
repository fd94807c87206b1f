/*
 * Fills the settings from a JSON document and answers which rows are on and where each kind of
 * link leads. OnCreate makes and loads the credits and help texts and passes their updates on as
 * an update of the settings, while the longer documents wait until someone asks for them. The
 * reset handler and the set of rows switched off by the game are shared by the whole run and
 * belong to no single configuration object.
 */
#include "settings/SettingsConfiguration.h"

#include "persistence/configuration/ReadSetting.h"
#include "persistence/saving/UserPreferences.h"

namespace game
{
ENGINE_FIELDS(SettingsConfiguration, m_HomeButtonFlowAction, m_MobileDataPreferenceKey, m_MusicPreferenceKey, m_SoundEffectsPreferenceKey,
              m_VoiceoversPreferenceKey, m_CustomButtons)

namespace
{
PerRun<std::shared_ptr<const ResetHandler>> s_ResetHandler;
PerRun<std::set<std::string>> s_CustomDisabledSectionIds;
}

std::shared_ptr<const ResetHandler> SettingsConfiguration::GetResetHandler() { return *s_ResetHandler; }

void SettingsConfiguration::SetResetHandler(std::shared_ptr<const ResetHandler> handler) { *s_ResetHandler = std::move(handler); }

std::set<std::string>& SettingsConfiguration::CustomDisabledSectionIds() { return *s_CustomDisabledSectionIds; }

void SettingsConfiguration::OnCreate()
{
    Super::OnCreate();
    m_CreditsConfiguration = MakeAsset<CreditsConfiguration>();
    m_HelpConfiguration = MakeAsset<HelpConfiguration>();
    // Both texts are handled through their common base. Whoever listens to Updated of the settings
    // also hears when one of these texts changes.
    for (DynamicConfiguration* const texts : std::initializer_list<DynamicConfiguration*>{&*m_CreditsConfiguration, &*m_HelpConfiguration})
    {
        texts->Load();
        texts->Updated.Add(this, &SettingsConfiguration::OnTextsUpdated);
    }
    // From here on the preferences are looked up under the names set in this asset, so this has to
    // run before the switches are loaded.
    UserPreferences::MobileDataEnabledKey() = m_MobileDataPreferenceKey;
    UserPreferences::MusicEnabledKey() = m_MusicPreferenceKey;
    UserPreferences::SoundEffectsEnabledKey() = m_SoundEffectsPreferenceKey;
    UserPreferences::VoiceoversEnabledKey() = m_VoiceoversPreferenceKey;
}

void SettingsConfiguration::OnDestroy()
{
    m_CreditsConfiguration = {};
    m_HelpConfiguration = {};
    // Emptying these also lets Read make and load them afresh if they are asked for again.
    m_PrivacyPolicyConfiguration = m_UserAgreementConfiguration = m_HelpAndFaqConfiguration = {};
    Super::OnDestroy();
}

void SettingsConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    LoadUrls(values);
    // Without an entry these two go back to true on every load, whereas the maker and the plain
    // addresses below keep the value they had.
    m_ShouldUseAgeGate = ReadSetting(values, "ShouldUseAgeGate", true);
    m_ShowESRB = ReadSetting(values, "ShowESRB", true);
    m_ESRBLogo = ExternalLogo::Read(values, "ESRB", {});
    if (const JsonValue* const maker = values.Find("Maker"); maker && maker->As<Hashtable>())
    {
        // A partial table changes just what it names: with "Name" alone, address and policy date
        // stay as they were.
        const Hashtable& facts = *maker->As<Hashtable>();
        m_Maker = {ReadSetting(facts, "Name", m_Maker.m_Name), ReadSetting(facts, "Address", m_Maker.m_Address),
                   ReadSetting(facts, "PolicyDate", m_Maker.m_PolicyDate)};
    }
    const std::vector<std::string> disabled = values.GetTexts("DisabledSections");
    // The set is replaced and not added to, so a row that a later document no longer lists is on
    // again.
    m_DisabledSectionIds = {disabled.begin(), disabled.end()};
}

void SettingsConfiguration::LoadUrls(const Hashtable& values)
{
    const std::pair<const char*, UrlMap*> maps[] = {{"PrivacyPolicyUrl", &m_PrivacyPolicyUrl},
                                                    {"UserAgreementUrl", &m_UserAgreementUrl},
                                                    {"PemboUrl", &m_PemboUrl},
                                                    {"MoreAppsUrl", &m_MoreAppsUrl}};
    // A map whose entry is absent or no table isn't loaded and keeps its addresses.
    for (const auto& [key, map] : maps)
        if (const JsonValue* const urls = values.Find(key); urls && urls->As<Hashtable>())
            map->Load(*urls->As<Hashtable>());
    m_FacebookUrl = ReadSetting(values, "FacebookUrl", m_FacebookUrl);
    m_YoutubeUrl = ReadSetting(values, "YoutubeUrl", m_YoutubeUrl);
}

bool SettingsConfiguration::IsSectionEnabled(const std::string& id) const
{
    // One of the two sets is enough to switch a row off, so the game can't switch on what the
    // document has disabled.
    return id.empty() || (!m_DisabledSectionIds.contains(id) && !CustomDisabledSectionIds().contains(id));
}

std::string SettingsConfiguration::GetUrl(eUrlType type) const
{
    switch (type)
    {
    case eUrlType::PEMBO:
        return m_PemboUrl.GetUrl();
    case eUrlType::FACEBOOK:
        return m_FacebookUrl;
    case eUrlType::MORE_APPS:
        return m_MoreAppsUrl.GetUrl();
    case eUrlType::MORE_FAQ:
        // This address comes with the help texts, so it can be asked for only between OnCreate and
        // OnDestroy.
        return m_HelpConfiguration->HelpAndFaqUrl();
    case eUrlType::PRIVACY_POLICY:
        return m_PrivacyPolicyUrl.GetUrl();
    case eUrlType::USER_AGREEMENT:
        return m_UserAgreementUrl.GetUrl();
    case eUrlType::YOUTUBE:
        return m_YoutubeUrl;
    default:
        return {};
    }
}
}
