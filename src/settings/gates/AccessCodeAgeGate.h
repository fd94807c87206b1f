#pragma once

#include "core/singletons/ScriptableSingleton.h"

namespace game
{
// The code for what only the maker's own people may open.
class AccessCodeAgeGate : public ScriptableSingleton<AccessCodeAgeGate>
{
    ENGINE_CLASS(AccessCodeAgeGate, ScriptableSingleton<AccessCodeAgeGate>)

public:
    static constexpr std::string_view RESOURCE_PATH = "DynamicConfigs/AccessCodeAgeGate";

    const std::string& AccessCode() const { return m_AccessCode; }
    // Asks for it, and calls when it was right.
    static void Show(std::function<void()> passed);

private:
    std::string m_AccessCode;
};
}
