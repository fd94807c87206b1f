#pragma once

#include "core/singletons/Singleton.h"

#include <map>

namespace game
{
// What the game knows of the device: screen, memory, system, language.
class HardwareManager : public Singleton<HardwareManager>
{
public:
    // Of pictures that suit the screen.
    enum class eScreenResolutionType
    {
        REZ_1X,
        REZ_2X,
        REZ_4X,
    };

    void Initialize() override;

    eScreenResolutionType ScreenResolutionType() const { return m_ScreenResolutionType; }
    bool IsRunning1xResolution() const { return m_ScreenResolutionType == eScreenResolutionType::REZ_1X; }
    bool IsRunning2xResolution() const { return m_ScreenResolutionType == eScreenResolutionType::REZ_2X; }
    bool IsRunning4xResolution() const { return m_ScreenResolutionType == eScreenResolutionType::REZ_4X; }
    // The long side by the short one, as it is now.
    float ScreenRatio() const;
    // Whatever the device is: what Screen shows lies on its side and is as large as a tablet. Layouts go by its shape.
    bool IsPortrait() const;
    bool IsTablet() const;
    // From corner to corner, in inches.
    float GetDeviceScreenSize() const;
    bool DeviceHasCamera() const;

    // As in "zh_Hans_CN" or "pt_BR".
    const std::string& HardwareLocale() const { return m_HardwareLocale; }
    // From what the device says, such as "zh_CN_#Hans".
    static std::string ReadLocale(std::string_view answer);
    // The number alone, such as "8.1.0".
    static std::string GetOSVersion();

    bool IsWorstOrEqualInMemoryThen(int megabytes) const;
    bool IsLowEndDevice() const;
    bool IsInternalDevice() const;
    // The user's, without a name.
    const std::string& UUID() const;
    // For letters to the maker.
    std::map<std::string, std::string> GetDeviceInfo() const;

private:
    eScreenResolutionType m_ScreenResolutionType = eScreenResolutionType::REZ_1X;
    std::string m_HardwareLocale;
};
}
