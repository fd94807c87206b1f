#pragma once

#include "engine/Engine.h"

namespace game
{
// The picture on a key. On a light one it gets a rim in the colour of the key's lip, or it would hardly be seen.
class KeySign : public Component
{
    ENGINE_CLASS(KeySign, Component)

protected:
    void OnStart() override;
};
}
