/*
 * Hands the device the name of the listener's object, not the component.
 */
#include "device/NativeApp.h"

#include "engine/device/DeviceCalls.h"

namespace game
{
void NativeApp::SetListener(Ref<Component> listener)
{
    DeviceCalls::Call("com.NativeUtilities.PemboEngineInterface", "RegisterCallback", {listener->Owner()->Name()});
}
}
