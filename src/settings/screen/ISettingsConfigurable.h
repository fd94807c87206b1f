#pragma once

#include "settings/SettingsConfiguration.h"

namespace game
{
// A part of the settings screen that goes by their configuration. It is told of each new one.
class ISettingsConfigurable
{
public:
    virtual ~ISettingsConfigurable() = default;
    virtual void SetConfiguration(Ref<SettingsConfiguration> configuration) = 0;
};
}
