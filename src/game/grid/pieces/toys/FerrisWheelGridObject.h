#pragma once

#include "game/grid/pieces/ToyGridObject.h"

namespace game
{
class FerrisWheel;

// A ferris wheel as a toy on the board. It moves as soon as it can be seen.
class FerrisWheelGridObject : public ToyGridObject
{
    ENGINE_CLASS(FerrisWheelGridObject, ToyGridObject)

protected:
    void OnAllObjectsLoaded() override;

private:
    Ref<FerrisWheel> m_FerrisWheel;
};
}
