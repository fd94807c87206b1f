#pragma once

#include "core/state/Context.h"

namespace game
{
// What the free camera is doing. Somebody sets the first state.
class CameraContext : public Context
{
    ENGINE_CLASS(CameraContext, Context)

protected:
    void OnLateFrame() override;
};
}
