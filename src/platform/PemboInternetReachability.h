#pragma once

#include "core/singletons/SingletonComponent.h"
#include "engine/net/Network.h"

namespace game
{
// Whether the internet can be reached.
class PemboInternetReachability : public SingletonComponent<PemboInternetReachability>
{
    ENGINE_CLASS(PemboInternetReachability, SingletonComponent<PemboInternetReachability>)

public:
    // False until the device has told for the first time.
    bool IsInternetReachable() const { return Network::IsReachable(); }

    // An object and one of its functions, which hears of each change.
    template <class Target, class Method>
    void RegisterCallback(const Target& target, Method method)
    {
        Network::Changed().AddOnce(target, method);
    }
    template <class Target, class Method>
    void UnRegisterCallback(const Target& target, Method method)
    {
        Network::Changed().Remove(target, method);
    }
};
}
