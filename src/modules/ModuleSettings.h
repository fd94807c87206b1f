#pragma once

#include "engine/Engine.h"

namespace game
{
// What can be set of one module of the framework.
class ModuleSettings : public Asset
{
    ENGINE_CLASS(ModuleSettings, Asset)

public:
    bool IsEnabled() const { return m_IsEnabled; }
    void SetEnabled(bool isEnabled) { m_IsEnabled = isEnabled; }

private:
    bool m_IsEnabled = true;
};
}
