#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Whether and how saved values are copied to the user's account. Only the data server switches it on.
class CloudConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(CloudConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "CloudSaving"; }
    bool IsCacheEnabled() const override { return false; }
    void LoadFromJsonFile(const JSONFile& document) override;

    bool Enabled() const { return m_Enabled; }
    // Whether the service may give an account to a device that has none.
    bool DistributeNewIDs() const { return m_DistributeNewIDs; }
    // Changes are sent after so many seconds, or when there are so many of them.
    float BatchTime() const { return m_BatchTime; }
    int BatchLimit() const { return m_BatchLimit; }
    const std::string& TargetUrl() const { return m_TargetUrl; }
    const std::string& AccountTable() const { return m_AccountTable; }

protected:
    void OnCreate() override;

private:
    bool m_Enabled = false;
    bool m_DistributeNewIDs = false;
    float m_BatchTime = 30;
    int m_BatchLimit = 5;
    std::string m_TargetUrl, m_TargetStagingUrl;
    std::string m_AccountTable = "PemboAccountIDs";
};
}
