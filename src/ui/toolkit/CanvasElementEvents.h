#pragma once

#include "engine/Engine.h"
#include "engine/canvas/CanvasBehaviour.h"
#include "engine/canvas/CanvasLayout.h"

namespace game
{
// Tells when the canvas has laid out its object: after it has appeared, and whenever that is asked for.
class CanvasElementEvents : public CanvasBehaviour, public ICanvasElement
{
    ENGINE_CLASS(CanvasElementEvents, CanvasBehaviour)

public:
    // At each stage of a pass.
    Event<> Rebuilt;
    // All sizes and places are right, and everything is.
    Event<> LayoutCompleted, GraphicUpdateCompleted;

    // Lays out what is below, now, and tells with the next pass.
    void ForceRebuild();

    void OnRebuild(eLayoutStage) override { Rebuilt.Raise(); }
    void OnLayoutCompleted() override { LayoutCompleted.Raise(); }
    void OnGraphicsCompleted() override { GraphicUpdateCompleted.Raise(); }

protected:
    void OnEnable() override { CanvasLayout::Ask(this); }
    void OnDisable() override { CanvasLayout::Forget(this); }
};
}
