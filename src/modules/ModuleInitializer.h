#pragma once

#include "modules/FrameworkSettings.h"
#include "modules/ScriptableInitializer.h"

namespace game
{
// Starts one module of the framework. It derives from ModuleInitializerWith<itsSettings>.
class ModuleInitializer : public ScriptableInitializer
{
    ENGINE_CLASS(ModuleInitializer, ScriptableInitializer)

public:
    void Initialize() override;
    bool IsInitialized() const override { return ScriptableInitializer::IsInitialized() && IsModuleInitialized(); }
    virtual bool IsEnabled() const { return true; }
    // Whether the start of the app has to wait for it when it comes last.
    virtual bool IsReporting() const { return IsEnabled(); }

protected:
    // Calls OnSuccess or OnFailure, now or later.
    virtual void InitializeModule() = 0;
    virtual bool IsModuleInitialized() const = 0;
    [[noreturn]] void Fail(const std::string& reason) const;

private:
    void AttemptInitialization();

    // Modules that must stand before this one can.
    std::vector<Ref<ModuleInitializer>> m_Dependencies;
};

template <class T>
class ModuleInitializerWith : public ModuleInitializer
{
public:
    bool IsEnabled() const override { return m_Settings->IsEnabled(); }

protected:
    void OnEnable() override
    {
        ModuleInitializer::OnEnable();
        m_Settings = FrameworkSettings::Of<T>();
    }

    Held<T> m_Settings;
};

// For modules that only need their managers to be there.
template <class T, class... Managers>
class ManagerInitializer : public ModuleInitializerWith<T>
{
protected:
    void InitializeModule() override
    {
        (Managers::PrewarmInstance(), ...);
        this->OnSuccess();
    }
    bool IsModuleInitialized() const override { return (!Managers::IsInstanceNull() && ...); }
};
}
