#pragma once

#include "engine/Engine.h"

namespace game
{
// Something to be done once the app has started.
class ScriptableAction : public Asset
{
    ENGINE_CLASS(ScriptableAction, Asset)

public:
    virtual void Invoke() = 0;
};
}
