/*
 * Switches its object on and off with the network, through a callback registered in OnCreate and
 * taken back in OnDestroy.
 */
#include "ui/widgets/buttons/ToggleInternet.h"

#include "device/PemboInternetReachability.h"

namespace game
{
ENGINE_FIELDS(ToggleInternet)

void ToggleInternet::OnCreate()
{
    const auto internet = PemboInternetReachability::Instance();
    internet->RegisterCallback(this, &ToggleInternet::OnInternetStatusChanged);
    // Sets the object by the present status, without waiting for a callback.
    OnInternetStatusChanged(internet->IsInternetReachable());
}

void ToggleInternet::OnDestroy()
{
    if (!PemboInternetReachability::IsInstanceNull())
        PemboInternetReachability::Instance()->UnRegisterCallback(this, &ToggleInternet::OnInternetStatusChanged);
}
}
