/*
 * Turns contacts with colliders into callbacks and notifications about cars. FindTrain drops
 * whatever isn't a car on the board, and Report drops cars that head the wrong way. A car that
 * stops inside loses its collider, which looks like leaving; m_Standing remembers it, so that
 * neither this exit nor the entry when it drives on is reported.
 */
#include "game/trains/zones/TrackEvent.h"

#include "core/notifications/Notification.h"
#include "engine/physics/Collider.h"
#include "game/catalogue/Global.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainController.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(TrackEvent, m_Directions)

namespace
{
Ref<BasicTrain> FindTrain(const Collider& collider)
{
    const bool isCar = collider.Owner()->Layer() == Global::PhysicsData::TrainCollider;
    const Ref<BasicTrain> train = isCar ? collider.Owner()->Get<BasicTrain>() : nullptr;
    // One that has just come out of the tray is not on the board yet.
    const Ref<TrainController> trains = train ? train->GetController() : nullptr;
    // The controller is asked as well, since having a BasicTrain isn't enough to count.
    return trains ? trains->GetTrain(collider.Owner()) : nullptr;
}
}

void TrackEvent::Initialize(OnTrackEvent onTriggerEnter, OnTrackEvent onTriggerExit)
{
    m_OnTriggerEnter = std::move(onTriggerEnter);
    m_OnTriggerExit = std::move(onTriggerExit);
}

void TrackEvent::OnDestroy()
{
    ClearCallBacks();
    Super::OnDestroy();
}

// The collider of a car is off while it stands.
void TrackEvent::OnTriggerEnter(Ref<Collider> other)
{
    const Ref<BasicTrain> train = FindTrain(*other);
    // Erasing one means that the car had stopped in here and now goes on, so it isn't reported
    // again.
    if (train && std::erase(m_Standing, train) == 0)
        Report(m_OnTriggerEnter, TRIGGER_ENTER_KEY, train);
}

void TrackEvent::OnTriggerExit(Ref<Collider> other)
{
    const Ref<BasicTrain> train = FindTrain(*other);
    if (!train)
        return;
    // A collider that is still on means that the car has really driven out. One without a track
    // path is off the track already, so there is nothing to wait for.
    if (other->IsEnabled() || !train->CurrentTrackPath())
        return Report(m_OnTriggerExit, TRIGGER_EXIT_KEY, train);
    m_Standing.push_back(train);
    train->m_OnTakenOffTrack.AddOnce(this, &TrackEvent::OnTakenOffTrack);
}

void TrackEvent::OnTakenOffTrack(Ref<BasicTrain> train)
{
    // The car may have driven on since it stopped; then it is no longer in the list, and its exit
    // isn't reported from here.
    if (std::erase(m_Standing, train) > 0)
        Report(m_OnTriggerExit, TRIGGER_EXIT_KEY, train);
}

// The callback may set others, so it is a copy.
void TrackEvent::Report(OnTrackEvent callback, const char* key, Ref<BasicTrain> train)
{
    if (!callback || !IsDirectionValid(*train))
        return;
    // The owner of the callback acts first, and observers hear of it afterwards.
    callback(train, this);
    NotifyObservers(sNotification(key, train, Ref<TrackEvent>(this)));
}

bool TrackEvent::IsDirectionValid(const BasicTrain& train) const
{
    const Vector3 heading = train.Owner()->Forward();
    // A cosine above 0.2 allows about 78 degrees to either side. Empty entries match nothing, so a
    // list of only these lets no car count.
    return m_Directions.empty() || std::ranges::any_of(m_Directions, [heading](const Ref<SceneObject>& direction)
                                                       { return direction && Vector3::Dot(heading, direction->Forward()) > DEVIATION; });
}
}
