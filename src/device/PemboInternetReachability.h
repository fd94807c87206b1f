#pragma once

#include "core/singletons/SingletonComponent.h"
#include "engine/net/Network.h"

namespace game
{
// Whether the internet can be reached, as the device reports it.
class PemboInternetReachability : public SingletonComponent<PemboInternetReachability>
{
    ENGINE_CLASS(PemboInternetReachability, SingletonComponent<PemboInternetReachability>)

public:
    // False until the device has told for the first time.
    bool IsInternetReachable() const { return m_IsInternetReachable; }
    // By what way, at this moment.
    static eNetwork NetworkReachability() { return Network::Connection(); }

    // An object and one of its functions, which hears of each change.
    template <class Target, class Method>
    void RegisterCallback(const Target& target, Method method)
    {
        m_ReachabilityChangedEvents.AddOnce(target, method);
    }
    template <class Target, class Method>
    void UnRegisterCallback(const Target& target, Method method)
    {
        m_ReachabilityChangedEvents.Remove(target, method);
    }
    Event<bool> m_ReachabilityChangedEvents;

protected:
    void Initialize() override;

private:
    // From the device. Only "true" means yes.
    void InternetIsReachableCallback(const std::string& isReachable);

    bool m_IsInternetReachable = false;
};
}
