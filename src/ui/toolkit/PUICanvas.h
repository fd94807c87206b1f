#pragma once

#include "engine/canvas/Canvas.h"
#include "ui/toolkit/IPUIButton.h"

namespace game
{
// Stands beside a canvas and lets fingers through to it, or not. One that names no camera is seen by that of the controls.
class PUICanvas : public Component, public IPUIElement
{
    ENGINE_CLASS(PUICanvas, Component)

public:
    // True without a canvas group, which is what decides.
    bool IsTouchable() const;
    void SetTouchable(bool isTouchable);
    // The one that sees the controls, or the main one before there is any.
    static Ref<Camera> GetCamera();
    // How far behind its parent it lies.
    void SetDepth(float depth);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    eCanvasMode m_RenderModeOnEnable = eCanvasMode::WORLD;

    // None where the canvas keeps to its own camera.
    Ref<Canvas> m_Canvas;
};
}
