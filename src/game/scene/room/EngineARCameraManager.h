#pragma once

#include "engine/Engine.h"

namespace game
{
// The eye of the other kind of devices, which this one is not.
class EngineARCameraManager : public Component
{
    ENGINE_CLASS(EngineARCameraManager, Component)

public:
    void Init() {}
    bool IsSupported() const { return false; }
    bool CheckARCompatibility() const { return false; }
    void InitializeARNativeSession() {}
    // Whether its first picture has come.
    bool IsARNativeSessionInitialized() const { return false; }
};
}
