#pragma once

#include "game/builder/tray/DragHint.h"

namespace game
{
// Shows how the ground is painted: the hand draws a stroke over the board, which vanishes again.
class TerrainPainterDragHint : public DragHint
{
    ENGINE_CLASS(TerrainPainterDragHint, DragHint)

public:
    void Play(Vector3 startPosition, Vector3 endPosition) { Begin(startPosition, endPosition); }

protected:
    void OnStart() override;
    void SimulateTouchBegan(const TouchEvent& touch) override;
    void SimulateTouchMove(const TouchEvent& touch) override;
    void SimulateTouchEnded(const TouchEvent& touch) override;
    void StopCameraDrag() override;
};
}
