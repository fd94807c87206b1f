#pragma once

#include "core/singletons/ServiceLocator.h"
#include "engine/base/PerRun.h"

namespace game
{
// The services that all of the game shares:
//
//     if (const auto localization = CoreServices::Get<ILocalizationService>())
class CoreServices
{
public:
    // None when nothing is registered under exactly this type.
    template <class T>
    static std::shared_ptr<T> Get()
    {
        return s_Services->Get<T>();
    }
    // `CoreServices::Set<ILocalizationService>(service)`; none removes it.
    template <class T>
    static void Set(std::shared_ptr<std::type_identity_t<T>> service)
    {
        s_Services->Set<T>(std::move(service));
    }

private:
    static inline engine::PerRun<ServiceLocator> s_Services;
};
}
