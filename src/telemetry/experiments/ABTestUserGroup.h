#pragma once

#include <string>
#include <vector>

namespace game
{
// In which test a player takes part, in which variant of it, and which configurations are other ones for him. There is room for one
// in the save.
class ABTestUserGroup
{
public:
    static constexpr const char* NAME_SAVE_KEY = "ABTestUserGroupName";
    static constexpr const char* VARIANT_SAVE_KEY = "ABTestUserGroupVariant";
    static constexpr const char* CONFIGS_SAVE_KEY = "ABTestUserGroupConfigs";

    ABTestUserGroup();
    ABTestUserGroup(std::string name, std::string variant, std::vector<std::string> configsAffected);

    static bool HasExistingData();
    void Load();
    void Save() const;
    void ClearSavedData();

    const std::string& Name() const { return m_Name; }
    const std::string& Variant() const { return m_Variant; }
    const std::vector<std::string>& ConfigsAffected() const { return m_ConfigsAffected; }
    // With commas between them.
    std::string ConfigsText() const;
    // Others count for nothing.
    bool IsComplete() const { return !m_Name.empty() && !m_Variant.empty() && !m_ConfigsAffected.empty(); }

private:
    std::string m_Name, m_Variant;
    std::vector<std::string> m_ConfigsAffected;
};
}
