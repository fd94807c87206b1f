#pragma once

#include "persistence/configuration/FilterableConfiguration.h"
#include "settings/gates/AgeGate.h"

namespace game
{
// Which questions the gates ask, and which ages they accept.
class AgeGateConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(AgeGateConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "AgeGate"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    int MaximumAge() const { return m_MaximumAge; }
    int MinimumAge() const { return m_MinimumAge; }
    bool ShowCloseButton() const { return m_ShowCloseButton; }
    // How long somebody may still type before an age counts as entered, in seconds.
    float AgeEnteredDelay() const { return m_AgeEnteredDelay; }
    bool FullScreenCloseButtonEnabled() const { return m_FullScreenCloseButtonEnabled; }
    AgeGate::eChallengeType AgeGateChallengeType() const { return m_ChallengeType; }
    bool ShowESRBLogoInExitGate() const { return m_ShowESRBLogoInExitGate; }
    // What is printed on the shirts.
    const std::vector<std::string>& ExitGateImages() const { return m_ExitGateImages; }
    // For gates that are asked for from there, by its name in capitals.
    AgeGate::eChallengeType GetLocationOverride(const std::string& location) const;

private:
    void LoadOverrides(const ArrayList& overrides);

    int m_MaximumAge = 114, m_MinimumAge = 0;
    bool m_ShowCloseButton = true;
    float m_AgeEnteredDelay = 0;
    bool m_FullScreenCloseButtonEnabled = true;
    AgeGate::eChallengeType m_ChallengeType = AgeGate::eChallengeType::DEFAULT;
    bool m_ShowESRBLogoInExitGate = true;
    std::vector<std::string> m_ExitGateImages = AllPrints();
    std::map<std::string, AgeGate::eChallengeType> m_OverridenChallengeLocations;

    static std::vector<std::string> AllPrints();
};
}
