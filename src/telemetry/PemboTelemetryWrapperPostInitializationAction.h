#pragma once

#include "modules/ScriptableAction.h"

namespace game
{
// Tells the telemetry of which parts the app is made, once all have started.
class PemboTelemetryWrapperPostInitializationAction : public ScriptableAction
{
    ENGINE_CLASS(PemboTelemetryWrapperPostInitializationAction, ScriptableAction)

public:
    void Invoke() override;
};
}
