#pragma once

#include "engine/Engine.h"

namespace game
{
// Gives a plane that lies in x and z the shape of its picture, by making it narrower. ScaleByDeviceScreenSize goes by the
// screen instead.
class ScaleToRatio : public Component
{
    ENGINE_CLASS(ScaleToRatio, Component)

protected:
    void OnStart() override;
};
}
