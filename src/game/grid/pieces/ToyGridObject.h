#pragma once

#include "engine/tween/Tween.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
// A toy: a house, a tree, a merry-go-round. It stands free on whatever lies below, turns a little when it is tapped, and falls when a
// train has pushed it off the board.
class ToyGridObject : public GridObject
{
    ENGINE_CLASS(ToyGridObject, GridObject)

public:
    // Of one turn, in seconds.
    static constexpr float ROTATION_TIME = 0.25f;

    void OnGridObjectClicked() override;
    Vector3 RestingAngles() const override { return m_Turn.IsOver() ? Super::RestingAngles() : m_TurnedAngles; }

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    Tween m_Turn;
    // At its end.
    Vector3 m_TurnedAngles;
};
}
