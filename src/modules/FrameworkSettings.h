#pragma once

#include "core/singletons/ScriptableSingleton.h"
#include "modules/ModuleSettings.h"

namespace game
{
// The settings of all modules, in one place.
class FrameworkSettings : public ScriptableSingleton<FrameworkSettings>
{
    ENGINE_CLASS(FrameworkSettings, ScriptableSingleton<FrameworkSettings>)

public:
    static constexpr std::string_view RESOURCE_PATH = "Initialization/FrameworkSettings";

    // The first of this type; none without.
    template <class T>
    Ref<T> Get() const
    {
        for (const Ref<ModuleSettings>& settings : m_Settings)
            if (settings)
                if (T* const found = Cast<T>(&*settings))
                    return found;
        return {};
    }
    // Those of the app, else the defaults.
    template <class T>
    static Held<T> Of()
    {
        const Ref<FrameworkSettings> all = Instance();
        const Ref<T> settings = all ? all->Get<T>() : Ref<T>();
        return settings ? Held<T>(settings) : MakeAsset<T>();
    }
    const std::vector<Ref<ModuleSettings>>& Settings() const { return m_Settings; }

private:
    std::vector<Ref<ModuleSettings>> m_Settings;
};

// Base of settings that their module asks for itself: `CloudSettings::Get()`.
template <class T>
class SettingsOfApp : public ModuleSettings
{
public:
    static Held<T> Get() { return FrameworkSettings::Of<T>(); }
};
}
