#pragma once

#include "persistence/configuration/DynamicConfiguration.h"

namespace game
{
// A configuration that is there from the launch of the app on, for everybody who asks:
//
//     class AgeGateInitializer : public LaunchConfiguration<AgeGateConfiguration>
//
// Many tests never launch.
template <class T>
class LaunchConfiguration
{
public:
    // None before the launch.
    static Ref<T> Configuration() { return *s_Configuration; }
    // Not for what it begins with.
    static Event<Ref<T>>& ConfigurationUpdated() { return *s_ConfigurationUpdated; }

    // The packaged asset; without one all has its defaults. Then comes what its document says.
    static Held<T> Load(std::string_view path)
    {
        const Ref<T> packaged = engine::Load<T>(path);
        const Held<T> configuration = packaged ? Held<T>(packaged) : MakeAsset<T>(std::string(T::StaticClass().m_Name));
        configuration->Load();
        return configuration;
    }

protected:
    static void Begin(std::string_view path)
    {
        *s_Configuration = Load(path);
        const auto tell = [](Ref<DynamicConfiguration> updated)
        {
            if (const Ref<T> own = Cast<T>(updated))
                s_ConfigurationUpdated->Raise(own);
        };
        Configuration()->Updated.Add(Configuration(), tell);
    }

private:
    static inline PerRun<Held<T>> s_Configuration;
    static inline PerRun<Event<Ref<T>>> s_ConfigurationUpdated;
};
}
