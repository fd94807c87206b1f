/*
 * Reads a screen's rules from JSON and works out at which counts its drawer begins open.
 */
#include "news/drawer/CrossPromoLocation.h"

#include "persistence/configuration/ReadSetting.h"

namespace game
{
CrossPromoLocation::CrossPromoLocation(const Hashtable& jsonData)
{
    // The field's own default is the fallback, so a missing key changes nothing.
    const auto read = [&jsonData]<class T>(const char* key, T& value) { value = ReadSetting(jsonData, key, value); };
    read("Enabled", Enabled);
    read("SkipUntilSessionCount", SkipUntilSessionCount);
    read("FrequencyCountType", FrequencyCountType);
    read("TrayClosedUntilCount", TrayClosedUntilCount);
    read("TrayHiddenUntilCount", TrayHiddenUntilCount);
    read("TrayOpenFrequency", TrayOpenFrequency);
    read("MaxCountTrayOpenPerSession", MaxCountOpen);
    read("MaxCountTrayAvailablePerSession", MaxCountAvailable);
    read("AllowTrayToClose", AllowTrayToClose);
    read("TrayOrientation", TrayOrientation);
}

bool CrossPromoLocation::StartsOpen(int count) const
{
    // With TrayClosedUntilCount 4 and TrayOpenFrequency 3 it begins open at 4, 7 and 10. The test
    // for 0 must come before the remainder, which would divide by it.
    return !StartsHidden(count) && !StartsClosed(count) && TrayCanStartOpen() && TrayOpenFrequency != 0 &&
           (count - TrayClosedUntilCount) % TrayOpenFrequency == 0;
}
}
