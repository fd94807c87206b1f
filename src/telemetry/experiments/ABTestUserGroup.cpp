/*
 * Keeps one test group in three encrypted save entries and reads it back. Each constructor marks
 * the keys as encrypted, ahead of any Load or Save on the object. Save writes the configurations
 * as one comma-separated text, and Load splits it again.
 */
#include "telemetry/experiments/ABTestUserGroup.h"

#include "core/json/JsonValue.h"
#include "persistence/saving/SaveManager.h"

#include <ranges>

namespace game
{
namespace
{
constexpr const char* SAVE_KEYS[] = {ABTestUserGroup::NAME_SAVE_KEY, ABTestUserGroup::VARIANT_SAVE_KEY, ABTestUserGroup::CONFIGS_SAVE_KEY};

// Players can't choose their group.
void SecureKeys()
{
    // A group can be made before there is a SaveManager; then no key is marked.
    if (const Ref<SaveManager> saves = SaveManager::Instance())
        for (const char* const key : SAVE_KEYS)
            saves->AddEncryptedKey(key);
}
}

ABTestUserGroup::ABTestUserGroup() { SecureKeys(); }

ABTestUserGroup::ABTestUserGroup(std::string name, std::string variant, std::vector<std::string> configsAffected)
    : m_Name(std::move(name)), m_Variant(std::move(variant)), m_ConfigsAffected(std::move(configsAffected))
{
    SecureKeys();
}

bool ABTestUserGroup::HasExistingData()
{
    // All three are needed, so a save with one missing counts as no group.
    return std::ranges::all_of(SAVE_KEYS, [](const char* key) { return SaveManager::Instance()->ContainsEncryptedKey(key); });
}

void ABTestUserGroup::Load()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    m_Name = saves->Load(NAME_SAVE_KEY, "");
    m_Variant = saves->Load(VARIANT_SAVE_KEY, "");
    m_ConfigsAffected.clear();
    const std::string configs = saves->Load(CONFIGS_SAVE_KEY, "");
    // "Shop,Ads" gives two names, an empty text none.
    for (const auto name : std::views::split(configs, ','))
        m_ConfigsAffected.emplace_back(name.begin(), name.end());
}

void ABTestUserGroup::Save() const
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    saves->Save(NAME_SAVE_KEY, m_Name);
    saves->Save(VARIANT_SAVE_KEY, m_Variant);
    saves->Save(CONFIGS_SAVE_KEY, ConfigsText());
}

std::string ABTestUserGroup::ConfigsText() const { return ToCSV(ArrayList(m_ConfigsAffected.begin(), m_ConfigsAffected.end())); }

void ABTestUserGroup::ClearSavedData()
{
    for (const char* const key : SAVE_KEYS)
        SaveManager::Instance()->Remove(key);
    // With the keys gone this reads the defaults and so empties the object too.
    Load();
}
}
