/*
 * Tells each car that crosses the trigger to speed up, then sets the visuals moving. Those arrive
 * separately through a loader, and OnNotify takes the container from their root object. Until then
 * m_VisualContainer is null, and cars are boosted without the show.
 */
#include "game/stunts/trackside/SpeedBooster.h"

#include "core/notifications/Notification.h"
#include "game/grid/pieces/effects/PopUp.h"
#include "game/stunts/trackside/SpeedBoosterVisualContainer.h"
#include "game/trains/driving/BasicTrain.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
// The container is written wholly in its header, so its fields are listed here beside those of the
// booster.
ENGINE_FIELDS(SpeedBoosterVisualContainer, m_DirectedVisualElement, m_RotatingVisualElements)
ENGINE_FIELDS(SpeedBooster, m_TrackEvent, m_BoostPower, m_TrainVFX)

void SpeedBooster::Initialize() { CallOnEachCar({m_TrackEvent}, &SpeedBooster::OnTrackEventTriggered); }

void SpeedBooster::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    if (!Cast<AutoLoader>(subject) || !news || news->Key != AutoLoader::AUTO_LOAD_COMPLETE_KEY)
        return;
    // If the notification carries no object, the container stays as it was.
    if (const auto loaded = news->Get<Ref<SceneObject>>(0).value_or(nullptr))
        m_VisualContainer = loaded->Get<SpeedBoosterVisualContainer>();
}

void SpeedBooster::OnTrackEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    // Sent once per car, so with a power of 1 a train of four cars gets four messages of one boost
    // each.
    Tell(train, Events::SPEED_BOOST_TRIGGER, m_BoostPower, m_TrainVFX);
    TurnVisualsTo(train);
    if (m_VisualContainer)
        for (const Ref<RotatingVisualElement>& element : m_VisualContainer->RotatingVisualElements())
            element->StartRotating(1.5f);
}

void SpeedBooster::TurnVisualsTo(Ref<BasicTrain> train)
{
    // Loaded visuals may have no directed element, so both are tested.
    if (m_VisualContainer && m_VisualContainer->DirectedVisualElement())
        m_VisualContainer->DirectedVisualElement()->UpdateDirection(train->Owner());
}

void SpeedBooster::ScalePunchGhostVisuals() { PopUp(m_AutoLoadedVisuals); }
}
