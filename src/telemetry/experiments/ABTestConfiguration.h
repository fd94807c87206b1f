#pragma once

#include "persistence/configuration/FilterableConfiguration.h"
#include "telemetry/experiments/ABTestUserGroup.h"

#include <set>

namespace game
{
// Who the player is to the data server, and the group that it has placed him in. Only the server's own answers count.
class ABTestConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(ABTestConfiguration, FilterableConfiguration)

public:
    static constexpr const char* FILENAME = "ABTest";
    static constexpr const char* IS_USER_NEW_SAVE_KEY = "ABTestIsUserNew";
    static constexpr const char* IS_USER_ELIGIBLE_SAVE_KEY = "ABTestIsUserEligible";
    static constexpr const char* UNKNOWN = "XX";
    static constexpr const char* NOT_APPLICABLE_FOR_REINSTALL = "N/A";

    // By which the telemetry tells the same.
    struct TelemetryUserPropertyKeys
    {
        static constexpr const char* STORE_LOCATION = "ABTEST_STORE_LOCATION";
        static constexpr const char* LANGUAGE = "ABTEST_LANGUAGE";
        static constexpr const char* IS_USER_NEW = "ABTEST_IS_USER_NEW";
        static constexpr const char* IS_USER_ELIGIBLE = "ABTEST_IS_USER_ELIGIBLE";
        static constexpr const char* IS_INTERNAL = "ABTEST_IS_INTERNAL";
        static constexpr const char* IS_USER_REINSTALL = "ABTEST_IS_USER_REINSTALL";
        static constexpr const char* NAME = "ABTEST_NAME";
        static constexpr const char* VARIANT = "ABTEST_VARIANT";
        static constexpr const char* AFFECTED_CONFIGS = "ABTEST_AFFECTED_CONFIGS";
        static constexpr const char* DEVICE_LOCATION = "ABTEST_DEVICE_LOCATION";
    };

    std::string Key() const override { return FILENAME; }
    bool IsCacheEnabled() const override { return false; }
    void LoadFromJsonFile(const JSONFile& document) override;

    // What the device knows by itself, and the saved group.
    void SetLocalValues();
    void ClearSavedData();
    bool IsAbInformationAvailable() const { return m_IsLocalValuesSet && m_IsInternalSet; }

    // The currency of the player's account with the store; "XX" or "XXX" when unknown.
    const std::string& StoreLocation() const { return m_StoreLocation; }
    void SetStoreLocation(const std::string& location);
    const std::string& Language() const { return m_Language; }
    void SetLanguage(const std::string& language);
    // These two are saved.
    bool IsUserNew() const { return m_IsUserNew; }
    void SetIsUserNew(bool isNew);
    bool IsUserEligible() const { return m_IsUserEligible; }
    void SetIsUserEligible(bool isEligible);
    bool IsInternal() const { return m_IsInternal; }
    void SetIsInternal(bool isInternal);
    bool IsUserReinstall() const { return m_IsUserReinstall; }
    void SetIsUserReinstall(bool isReinstall);
    const std::vector<ABTestUserGroup>& UserGroups() const { return m_UserGroups; }

protected:
    void OnServerResponseError(const DataServerRequest& request) override;

private:
    void OnInternalFileRequestComplete();
    void LoadNewness();
    // True when it changes something that is known of the player.
    bool TakeValues(const Hashtable& values);
    void TakeGroups(const ArrayList& groups);
    void Join(const ABTestUserGroup& group);
    static void Tell(const ABTestUserGroup& group);

    std::string m_StoreLocation = UNKNOWN, m_Language = UNKNOWN;
    bool m_IsUserNew = true, m_IsUserEligible = true, m_IsInternal = false, m_IsUserReinstall = false;
    std::vector<ABTestUserGroup> m_UserGroups;
    bool m_IsLocalValuesSet = false, m_IsInternalSet = false;
    // The server has answered once in this run.
    bool m_InitialDataServerRequestReceived = false;
    // Configurations that the telemetry knows as part of a test.
    std::set<std::string> m_AffectedConfigs;
};
}
