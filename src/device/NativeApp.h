#pragma once

#include "engine/Engine.h"

namespace game
{
// What the device tells the game about itself as an app.
class NativeApp
{
public:
    // The object that hears it. The device calls functions of its components by their names, such as OnOpenUrl.
    static void SetListener(Ref<Component> listener);
    // Permissions knows better; this device says nothing here.
    static int GetCameraAuthorizationStatus() { return 0; }
    static void AskForCameraAuthorization() {}
};
}
