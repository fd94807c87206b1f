#pragma once

#include <functional>

namespace game
{
// Tells the player that something needs the internet.
class NetworkReachabilityDialog
{
public:
    using Callback = std::function<void()>;

    // Calls the first when the internet is there. Without it the dialog is shown, and its closing calls the second.
    static bool EvaluateConnectivity(const Callback& onNetworkReachable, const Callback& onNetworkUnreachable);
    static bool IsNetworkReachable();
    static void ShowNetworkUnreachable(const Callback& onClosed);
};
}
