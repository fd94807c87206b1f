#include "telemetry/collector/ReportedId.h"

#include "device/HardwareManager.h"
#include "engine/data/Bytes.h"
#include "engine/data/Cryptography.h"
#include "persistence/configuration/DynamicConfiguration.h"

namespace game
{
std::string MakeReportedId(const DynamicConfiguration& configuration, const std::string& key, bool mayBeKnownAgain)
{
    const std::string player = HardwareManager::Instance()->UUID();
    const bool isLasting = mayBeKnownAgain && !player.empty() && !configuration.IsGdprComplianceRequired();
    return isLasting ? ToHex(Sha256(key + player)) : MakeGuid();
}
}
