/*
 * Starts the device's watch over the connection under the name of its own object, and turns the
 * answers, which come as text, into a flag and an event.
 */
#include "device/PemboInternetReachability.h"

#include "engine/device/DeviceCalls.h"

namespace game
{
ENGINE_FIELDS(PemboInternetReachability, &PemboInternetReachability::InternetIsReachableCallback)

void PemboInternetReachability::Initialize()
{
    SingletonComponent::Initialize();
    DeviceCalls::Call("com.NativeUtilities.NetworkReachability.NetworkReachability", "InitializeReachabilityWrapper", {Owner()->Name()});
}

void PemboInternetReachability::InternetIsReachableCallback(const std::string& isReachable)
{
    // Repeated answers end here. A first "false" matches the starting value, so it raises nothing.
    if ((isReachable == "true") == m_IsInternetReachable)
        return;
    m_IsInternetReachable = !m_IsInternetReachable;
    m_ReachabilityChangedEvents.RaiseGuarded("m_ReachabilityChangedEvents", m_IsInternetReachable);
}
}
