#pragma once

#include "engine/Engine.h"

namespace game
{
// Base of the single data assets. The class names its file:
// `static constexpr std::string_view RESOURCE_PATH = "Metadata/ProjectMetadata";`.
template <class T>
class ScriptableSingleton : public Asset
{
public:
    // Loaded on first use. None as long as there is no such resource.
    static Ref<T> Instance()
    {
        static_assert(!T::RESOURCE_PATH.empty() && !T::RESOURCE_PATH.starts_with('/'), "the path is relative to the resources");
        if (IsInstanceNull())
            *s_Instance = Load<T>(T::RESOURCE_PATH);
        return *s_Instance;
    }
    // Never loads it.
    static bool IsInstanceNull() { return !*s_Instance; }

private:
    static inline PerRun<Ref<T>> s_Instance;
};
}
