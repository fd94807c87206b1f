/*
 * Passes loading, saving, checking and removing straight on to Preferences, with one overload for
 * each type of value and nothing kept in between.
 */
#include "persistence/SaveManager.h"

#include "engine/data/Preferences.h"

namespace game
{
ENGINE_FIELDS(SaveManager)

int SaveManager::Load(std::string_view key, int defaultValue) const { return Preferences().Get(key, defaultValue); }
float SaveManager::Load(std::string_view key, float defaultValue) const { return Preferences().Get(key, defaultValue); }
// A text literal as default converts to std::string but not to a number, so it ends up in this
// overload, as in PersistentData::PrivateId.
std::string SaveManager::Load(std::string_view key, const std::string& defaultValue) const { return Preferences().Get(key, defaultValue); }

void SaveManager::Save(std::string_view key, int value) { Preferences().Set(key, value); }
void SaveManager::Save(std::string_view key, float value) { Preferences().Set(key, value); }
void SaveManager::Save(std::string_view key, const std::string& value) { Preferences().Set(key, value); }

bool SaveManager::ContainsKey(std::string_view key) const { return Preferences().Has(key); }
void SaveManager::Remove(std::string_view key) { Preferences().Delete(key); }
}
