#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
class ARToolsController;
class ARUIController;

// Shows the layout in the room, through the camera of the device. No device supports it yet.
class ARController : public SingletonComponent<ARController>
{
    ENGINE_CLASS(ARController, SingletonComponent<ARController>)

public:
    bool IsSupported() const { return false; }
    bool IsActive() const { return false; }
    // On the way into the room.
    bool HasStartedARTransition() const { return m_HasStartedARTransition; }
    void SetHasStartedARTransition(bool hasStarted) { m_HasStartedARTransition = hasStarted; }

    void Init() {}
    void TryInitializeNativeARSession() {}
    void CleanUp() {}

    bool IsARActivationPossible() const { return false; }
    void ShowARActivationUIPanel() {}
    void HideAllARUI() {}
    void Activate() {}
    void Deactivate() {}
    bool IsTreasurePanelShown() const { return false; }
    Ref<ARToolsController> GetARToolsController() const { return {}; }
    Ref<ARUIController> GetARUIController() const { return {}; }

private:
    bool m_HasStartedARTransition = false;
};
}
