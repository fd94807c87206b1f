#pragma once

#include "game/grid/pieces/ToyGridObject.h"

namespace game
{
class DolphinDuo;

// Dolphins as a toy on the board. It moves as soon as it can be seen.
class DolphinDuoGridObject : public ToyGridObject
{
    ENGINE_CLASS(DolphinDuoGridObject, ToyGridObject)

protected:
    void OnAllObjectsLoaded() override;

private:
    Ref<DolphinDuo> m_DolphinDuo;
};
}
