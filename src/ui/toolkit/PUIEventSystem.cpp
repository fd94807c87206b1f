/*
 * Sets the drag threshold of a screen from a length in inches and picks the widget that is chosen
 * first. OnStart sets the threshold, which needs the canvas's camera; PUICanvas::OnCreate may have
 * supplied that.
 */
#include "ui/toolkit/PUIEventSystem.h"

#include "engine/canvas/Selectable.h"
#include "engine/render/Screen.h"

namespace game
{
ENGINE_FIELDS(PUIEventSystem, m_Canvas, m_ThresholdInches)

void PUIEventSystem::SetSelectedSceneObject(Ref<SceneObject> object)
{
    if (const Ref<EventSystem> current = Current())
        current->SetSelected(object);
}

void PUIEventSystem::OnStart()
{
    Super::OnStart();
    SetPhysicalDragThreshold(m_Canvas, m_ThresholdInches);
}

void PUIEventSystem::SetPhysicalDragThreshold(Ref<Canvas> canvas, float thresholdInches)
{
    // Without a canvas or camera the threshold stays as it was.
    if (canvas && canvas->WorldCamera())
        SetPixelDragThreshold(InchesToPixels(canvas->WorldCamera()->HalfHeight(), thresholdInches));
}

int PUIEventSystem::InchesToPixels(float orthographicSize, float inches)
{
    // In inches. The cast keeps the fraction: 1000 pixels at 300 an inch are 3.33, not 3.
    const float screenHeight = float(Screen::HEIGHT) / Screen::DOTS_PER_INCH;
    return int(orthographicSize * inches / screenHeight);
}

Ref<SceneObject> PUIEventSystem::FindFirst() const
{
    const Ref<SceneObject> named = FirstSelected();
    // A named object that has no widget, or one that can't be chosen now, is passed over for the
    // first below the canvas that can. If there is none, the result is empty.
    if (const Ref<Selectable> first = named ? named->Get<Selectable>() : nullptr; first && first->CanBeChosen())
        return named;
    for (const Ref<Selectable>& widget : m_Canvas ? m_Canvas->Owner()->GetAllBelow<Selectable>() : std::vector<Ref<Selectable>>())
        if (widget->CanBeChosen())
            return widget->Owner();
    return {};
}
}
