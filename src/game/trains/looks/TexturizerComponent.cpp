/*
 * Paints a car when a crash wall is triggered and lets the paint fade again. The news comes from
 * the train's event handler, where this component signs on at start. OnNotify takes the picture
 * out of it, Paint puts it on the car's renderers at full strength, and CleanTrain starts the
 * routine that waits and then fades it.
 */
#include "game/trains/looks/TexturizerComponent.h"

#include "core/notifications/Notification.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/catalogue/tables/EventData.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainEventHandler.h"

namespace game
{
ENGINE_FIELDS(TexturizerComponent, m_Train)

void TexturizerComponent::OnStart()
{
    Super::OnStart();
    m_Train->GetTrainEventHandler()->RegisterObserver(this);
}

void TexturizerComponent::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    // The handler sends other news too. Only a crash wall counts, and only while this train is the
    // driver.
    const auto news = arguments.Get<sNotification>();
    if (!news || news->Key != Global::EventData::TrackEvents::CRASH_WALL_TRIGGER || !m_Train->IsDriver())
        return;
    if (const auto decal = news->Get<Ref<Texture>>(1))
        Paint(*decal);
}

// On this car's own copies: others share the materials.
void TexturizerComponent::Paint(Ref<Texture> decal)
{
    // An engine is larger than the picture, whose spots fit together at its edges.
    if (decal)
        decal->SetRepeated(true);
    for (const Ref<MeshRenderer>& renderer : m_Train->GetGridObject()->TrainRenderer())
        if (renderer && renderer->SharedMaterial())
            renderer->OwnMaterial()->SetTexture("_DecalTex", decal);
    // Brings the paint back to full strength even if an earlier one is half faded.
    SetAlpha(1);
    CleanTrain(DEALY_BEFORE_CLEAN_UP);
}

void TexturizerComponent::CleanTrain(float delay)
{
    // One fade at a time: an older one would go on lowering the alpha of fresh paint.
    m_ResetRoutine.Stop();
    m_ResetRoutine = StartStoppableRoutine(this, Fade(delay));
}

void TexturizerComponent::SetAlpha(float alpha)
{
    for (const Ref<MeshRenderer>& renderer : m_Train->GetGridObject()->TrainRenderer())
        if (renderer && renderer->SharedMaterial())
            renderer->OwnMaterial()->SetNumber("_AlphaDecal", alpha);
}

Routine TexturizerComponent::Fade(float delay)
{
    co_yield PausableWaitForSeconds(delay);
    // In frames of 0.2 seconds the alpha goes 0.6, 0.2, 0. The loop ends only after the time has
    // passed, and the clamp turns the overshoot into exactly 0, so no trace of paint stays.
    for (float elapsed = 0; elapsed <= TIME_TO_CLEAN_UP;)
    {
        co_yield NextFrame();
        elapsed += FrameTime();
        SetAlpha(Clamp01(1 - elapsed / TIME_TO_CLEAN_UP));
    }
}
}
