#include "game/trains/zones/TrackEvent.h"

#include "core/notifications/Notification.h"
#include "engine/physics/Collider.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainController.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(TrackEvent, m_Directions)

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

void TrackEvent::OnTriggerEnter(Ref<Collider> other) { Report(m_OnTriggerEnter, TRIGGER_ENTER_KEY, other->Owner()); }
void TrackEvent::OnTriggerExit(Ref<Collider> other) { Report(m_OnTriggerExit, TRIGGER_EXIT_KEY, other->Owner()); }

// The callback may set others, so it is a copy.
void TrackEvent::Report(OnTrackEvent callback, const char* key, Ref<SceneObject> object)
{
    const Ref<Board> board = Board::Current();
    if (!callback || !board || object->Layer() != Global::PhysicsData::TrainCollider)
        return;
    const Ref<BasicTrain> train = board->Part<TrainController>()->GetTrain(object);
    if (!train || !IsDirectionValid(*train))
        return;
    callback(train, this);
    NotifyObservers(sNotification(key, train, Ref<TrackEvent>(this)));
}

bool TrackEvent::IsDirectionValid(const BasicTrain& train) const
{
    const Vector3 heading = train.Owner()->Forward();
    return m_Directions.empty() || std::ranges::any_of(m_Directions, [heading](const Ref<SceneObject>& direction)
                                                       { return direction && Vector3::Dot(heading, direction->Forward()) > DEVIATION; });
}
}
