/*
 * Gives the app's version and build number as properties, read afresh at each call.
 */
#include "telemetry/properties/DefaultStaticUserProperties.h"

#include "device/Utils.h"
#include "engine/device/DeviceFacts.h"

namespace game
{
TelemetryParameters DefaultStaticUserProperties::KeyValuePairs()
{
    return {{Keys::APP_VERSION, engine::AppFacts().m_Version}, {Keys::BUILD_NUMBER, Utils::GetApplicationRevision()}};
}
}
