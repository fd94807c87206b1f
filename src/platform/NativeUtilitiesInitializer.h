#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class NativeUtilitiesSettings : public ModuleSettings
{
    ENGINE_CLASS(NativeUtilitiesSettings, ModuleSettings)

public:
    // In bytes. With less the start waits; -1 never does.
    std::int64_t RequiredFreeSpace() const { return m_RequiredFreeSpace; }
    bool IsNativeAudioEnabled() const { return m_IsNativeAudioEnabled; }
    bool IsSearchAdAttributionEnabled() const { return m_IsSearchAdAttributionEnabled; }
    // Texts of the card that says so.
    const std::string& StorageErrorMessageKey() const { return m_StorageErrorMessageKey; }
    const std::string& StorageErrorTitleKey() const { return m_StorageErrorTitleKey; }
    const std::string& StorageErrorButtonKey() const { return m_StorageErrorButtonKey; }

private:
    std::int64_t m_RequiredFreeSpace = -1;
    bool m_IsNativeAudioEnabled = true;
    bool m_IsSearchAdAttributionEnabled = true;
    std::string m_StorageErrorMessageKey = "NO_MEMORY_POPUP_MSG";
    std::string m_StorageErrorTitleKey = "Error";
    std::string m_StorageErrorButtonKey = "OK";
};

// Makes sure that the device has room for the game. With too little it says so, and the start waits for the answer and then fails.
class NativeUtilitiesInitializer : public ModuleInitializerWith<NativeUtilitiesSettings>
{
    ENGINE_CLASS(NativeUtilitiesInitializer, ModuleInitializerWith<NativeUtilitiesSettings>)

public:
    static void ShowInsufficientFreeSpaceDialog(const NativeUtilitiesSettings& settings, std::function<void()> onConfirm);

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
