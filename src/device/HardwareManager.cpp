/*
 * Works out the picture size class, shape and physical size of the screen from Screen, and gathers
 * the language, memory and identity of the device. Initialize has to run before
 * ScreenResolutionType and HardwareLocale are read, since it fills both. The ratio, orientation
 * and size in inches are calculated at each call instead, so they follow the values of Screen.
 */
#include "device/HardwareManager.h"

#include "core/extensions/StringExtensions.h"
#include "device/NativeLocale.h"
#include "engine/ar/Surroundings.h"
#include "engine/device/DeviceCalls.h"
#include "engine/device/DeviceFacts.h"
#include "engine/render/Screen.h"
#include "persistence/cloud/PersistentData.h"
#include "persistence/device/Device.h"

namespace game
{
namespace
{
// Inches from which on a device is a tablet.
constexpr float TABLET_MIN_SIZE = 6;
// Pixels of the long side up to which the smaller pictures do.
constexpr int RESOLUTION_BASE_1X = 480, RESOLUTION_BASE_2X = 1536;
constexpr int LOW_END_MEGABYTES = 512;
}

void HardwareManager::Initialize()
{
    // The longer side decides, so turning the screen changes nothing: 1280 by 720 gives REZ_2X,
    // 1920 by 1080 REZ_4X.
    const int longSide = std::max(Screen::Width(), int(Screen::HEIGHT));
    m_ScreenResolutionType = longSide <= RESOLUTION_BASE_1X   ? eScreenResolutionType::REZ_1X
                             : longSide <= RESOLUTION_BASE_2X ? eScreenResolutionType::REZ_2X
                                                              : eScreenResolutionType::REZ_4X;
    m_HardwareLocale = ReadLocale(DeviceCalls::Ask<std::string>("com.HardwareManager.PemboHardwareManager", "GetHardwareLocale"));
    Device::UpdateStatus();
}

float HardwareManager::ScreenRatio() const
{
    const float ratio = float(Screen::Width()) / Screen::HEIGHT;
    // Never below 1: for 1080 by 1920 the ratio is 0.5625, and its inverse 1.78 is returned.
    return std::max(ratio, 1 / ratio);
}

bool HardwareManager::IsPortrait() const { return Screen::Width() < Screen::HEIGHT; }

float HardwareManager::GetDeviceScreenSize() const
{
    // The diagonal in pixels by the pixels per inch: 1920 by 1080 at 320 gives 2203 / 320, about
    // 6.9 inches, which is a tablet.
    return std::hypot(float(Screen::Width()), float(Screen::HEIGHT)) / Screen::DOTS_PER_INCH;
}

bool HardwareManager::IsTablet() const { return GetDeviceScreenSize() > TABLET_MIN_SIZE; }
bool HardwareManager::DeviceHasCamera() const { return Surroundings::HasCamera(); }

std::string HardwareManager::ReadLocale(std::string_view answer)
{
    std::string locale(answer);
    std::erase(locale, '#');
    // The old name of Indonesian.
    if (locale == "in" || locale.starts_with("in_"))
        locale.replace(0, 2, "id");
    // The script stands before the country.
    const std::size_t first = locale.find('_'), last = locale.rfind('_');
    // Needs exactly two underscores. "zh_CN_Hans" has them at 2 and 5 and becomes "zh" + "_Hans" +
    // "_CN". In "pt_BR" first equals last, so it stays as it is.
    if (first < last && locale.find('_', first + 1) == last && EndsWithAnyOf(locale, {"Hans", "Hant"}, eComparison::ORDINAL_IGNORE_CASE))
        locale = locale.substr(0, first) + locale.substr(last) + locale.substr(first, last - first);
    return locale;
}

std::string HardwareManager::GetOSVersion() { return Device::SystemVersion(); }

// The limit itself is included, so a device with 512 megabytes is low end.
bool HardwareManager::IsWorstOrEqualInMemoryThen(int megabytes) const { return DeviceFacts().m_Megabytes <= megabytes; }
bool HardwareManager::IsLowEndDevice() const { return IsWorstOrEqualInMemoryThen(LOW_END_MEGABYTES); }
bool HardwareManager::IsInternalDevice() const { return Device::IsInternal(); }

const std::string& HardwareManager::UUID() const
{
    // The id is read from PersistentData, so that is loaded first.
    PersistentData::LoadData();
    return PersistentData::PrivateId();
}

std::map<std::string, std::string> HardwareManager::GetDeviceInfo() const
{
    const sDeviceFacts& facts = DeviceFacts();
    return {{"Model", facts.m_Model},
            {"Operating System", facts.m_System},
            {"Processor Count", std::to_string(facts.m_ProcessorCount)},
            {"Processor Type", facts.m_Processor},
            {"Approximate Memory (MB)", std::to_string(facts.m_Megabytes)},
            {"Country Code", NativeLocale::GetCountryCode()}};
}
}
