#pragma once

#include "localization/LocalizedUrl.h"
#include "persistence/configuration/FilterableConfiguration.h"
#include "persistence/configuration/UrlMap.h"
#include "settings/ExternalLogo.h"
#include "settings/ResetHandler.h"
#include "settings/texts/CreditsConfiguration.h"
#include "settings/texts/HelpConfiguration.h"
#include "settings/texts/LocalizedTextFileConfiguration.h"
#include "settings/texts/PrivacyPolicyConfiguration.h"

#include <set>

namespace game
{
// Which page a link leads to.
enum class eUrlType
{
    NONE,
    PEMBO,
    FACEBOOK,
    MORE_APPS,
    MORE_FAQ,
    PRIVACY_POLICY,
    USER_AGREEMENT,
    YOUTUBE,
};

// Who answers for the game, as the privacy policy names them. Empty until the owner has filled it in.
struct sMaker
{
    std::string m_Name;
    // Where letters go.
    std::string m_Address;
    // From when on the policy holds.
    std::string m_PolicyDate;
};

// What the settings screen offers: its rows, links and texts.
class SettingsConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(SettingsConfiguration, FilterableConfiguration)

public:
    // None until the game sets one; without it nothing can be reset.
    static std::shared_ptr<const ResetHandler> GetResetHandler();
    static void SetResetHandler(std::shared_ptr<const ResetHandler> handler);
    // Rows that the game itself switches off, for this run.
    static std::set<std::string>& CustomDisabledSectionIds();

    std::string Key() const override { return "Settings"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    // A row without an id always is.
    bool IsSectionEnabled(const std::string& id) const;
    // Empty where there is no such page.
    std::string GetUrl(eUrlType type) const;

    // Where the key in the header leads.
    const std::string& HomeButtonFlowAction() const { return m_HomeButtonFlowAction; }
    bool ShouldUseAgeGate() const { return m_ShouldUseAgeGate; }
    bool ShowESRB() const { return m_ShowESRB; }
    const ExternalLogo& ESRBLogo() const { return m_ESRBLogo; }
    const sMaker& Maker() const { return m_Maker; }
    // Templates of further rows.
    const std::vector<Ref<SceneObject>>& CustomButtons() const { return m_CustomButtons; }

    const std::string& Credits() const { return m_CreditsConfiguration->Content(); }
    const std::vector<HelpConfiguration::QuestionAnswerPair>& HowToPlay() const { return m_HelpConfiguration->HowToPlay(); }
    // These are read when they are first asked for.
    Ref<LocalizedTextFileConfiguration> PrivacyPolicy() const { return Read<PrivacyPolicyConfiguration>(m_PrivacyPolicyConfiguration); }
    Ref<LocalizedTextFileConfiguration> UserAgreement() const { return Read<UserAgreementConfiguration>(m_UserAgreementConfiguration); }
    Ref<LocalizedTextFileConfiguration> HelpAndFaq() const { return Read<HelpAndFaqConfiguration>(m_HelpAndFaqConfiguration); }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    template <class T>
    static Ref<LocalizedTextFileConfiguration> Read(Held<LocalizedTextFileConfiguration>& document)
    {
        if (!document)
        {
            document = MakeAsset<T>();
            document->Load();
        }
        return document;
    }
    void LoadUrls(const Hashtable& values);
    void OnTextsUpdated(Ref<DynamicConfiguration>) { Updated.Raise(this); }

    std::string m_HomeButtonFlowAction = "CLOSE";
    std::string m_MobileDataPreferenceKey = "MobileDataEnabled", m_MusicPreferenceKey = "MusicEnabled";
    std::string m_SoundEffectsPreferenceKey = "SoundEffectsEnabled", m_VoiceoversPreferenceKey = "VoiceoversEnabled";
    std::vector<Ref<SceneObject>> m_CustomButtons;

    bool m_ShouldUseAgeGate = true;
    bool m_ShowESRB = true;
    ExternalLogo m_ESRBLogo;
    std::set<std::string> m_DisabledSectionIds;
    PlatformSpecificUrl m_PemboUrl, m_MoreAppsUrl;
    LocalizedUrl m_PrivacyPolicyUrl, m_UserAgreementUrl;
    std::string m_FacebookUrl, m_YoutubeUrl;
    sMaker m_Maker;

    Held<CreditsConfiguration> m_CreditsConfiguration;
    Held<HelpConfiguration> m_HelpConfiguration;
    mutable Held<LocalizedTextFileConfiguration> m_PrivacyPolicyConfiguration, m_UserAgreementConfiguration, m_HelpAndFaqConfiguration;
};
}
