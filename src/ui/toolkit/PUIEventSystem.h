#pragma once

#include "engine/Engine.h"
#include "engine/canvas/EventSystem.h"

namespace game
{
// Takes fingers and keys to the widgets of one screen. The screen switches it on while it is the uppermost.
class PUIEventSystem : public EventSystem
{
    ENGINE_CLASS(PUIEventSystem, EventSystem)

public:
    // On whichever screen takes keys now. None clears it.
    static void SetSelectedSceneObject(Ref<SceneObject> object);

    // How far a finger moves on the glass before it drags, as the canvas's camera sees it.
    void SetPhysicalDragThreshold(Ref<Canvas> canvas, float thresholdInches);
    static int InchesToPixels(float orthographicSize, float inches);

protected:
    void OnStart() override;
    // Without a named one, what is read first.
    Ref<SceneObject> FindFirst() const override;

private:
    Ref<Canvas> m_Canvas;
    float m_ThresholdInches = 0.5f;
};
}
