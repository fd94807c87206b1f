#pragma once

#include "engine/Engine.h"
#include "engine/device/DeviceCalls.h"

namespace game
{
// The device's own backup of the app's few most important values, from which a new device may have them. Some devices have none.
class KeyPairInterop
{
public:
    // There is something new to back up.
    static void BackupDataChanged() { DeviceCalls::Call(BACKUP, "backupDataChanged"); }
    // What it has of a key; empty without one.
    static std::string LoadPemboTelemetrySharedPreferencesKey(const std::string& key)
    {
        const auto text = DeviceCalls::Ask<std::string>(BACKUP, "loadPemboTelemetrySharedPreferences", {key});
        return text == "{}" ? "" : text;
    }
    static void RemovePemboTelemetrySharedPreferencesKey(const std::string& key)
    {
        DeviceCalls::Call(BACKUP, "removeKeyPemboTelemetrySharedPreferences", {key});
    }

private:
    static constexpr std::string_view BACKUP = "com.Pembo.androidappdata.PemboAndroidBackup";
};
}
