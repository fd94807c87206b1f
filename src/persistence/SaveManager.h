#pragma once

#include "core/SingletonComponent.h"

namespace game
{
// Keeps what the game must remember, by name. A truth value is kept as the number 1 or 0.
class SaveManager : public SingletonComponent<SaveManager>
{
    ENGINE_CLASS(SaveManager, SingletonComponent<SaveManager>)

public:
    // The default for a key that has no value of this kind.
    bool Load(std::string_view key, bool defaultValue) const { return Load(key, int(defaultValue)) > 0; }
    int Load(std::string_view key, int defaultValue) const;
    float Load(std::string_view key, float defaultValue) const;
    std::string Load(std::string_view key, const std::string& defaultValue) const;
    std::string Load(std::string_view key, const char* defaultValue) const { return Load(key, std::string(defaultValue)); }

    void Save(std::string_view key, bool value) { Save(key, int(value)); }
    void Save(std::string_view key, int value);
    void Save(std::string_view key, float value);
    void Save(std::string_view key, const std::string& value);
    void Save(std::string_view key, const char* value) { Save(key, std::string(value)); }

    bool ContainsKey(std::string_view key) const;
    void Remove(std::string_view key);

    // How often the game has been started.
    int GameLauchFrequency() const { return Load(GAME_LAUNCH_FREQUENCY_KEY, 0); }
    void SetGameLauchFrequency(int launches) { Save(GAME_LAUNCH_FREQUENCY_KEY, launches); }

private:
    static constexpr std::string_view GAME_LAUNCH_FREQUENCY_KEY = "GAME_LAUNCH_FREQUENCY";
};
}
