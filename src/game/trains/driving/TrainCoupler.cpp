#include "game/trains/driving/TrainCoupler.h"

#include "audio/PlaySound.h"
#include "core/time/PauseManager.h"
#include "game/catalogue/Global.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainEventHandler.h"
#include "game/trains/driving/Wagon.h"

namespace game
{
ENGINE_FIELDS(TrainCoupler, m_ParentTrain)

Ref<BasicTrain> TrainCoupler::GetAttachedTrain() const { return m_AttachedCoupler ? m_AttachedCoupler->m_ParentTrain : nullptr; }

float TrainCoupler::Spacing() const { return (m_ParentTrain->Length() + GetAttachedTrain()->Length()) / 2; }

// Coupling

bool TrainCoupler::AttachTrain(Ref<BasicTrain> other, bool force)
{
    if (!other || !m_ParentTrain || (!force && Refuses(other)))
        return false;
    if (!m_ParentTrain->CurrentTrackPath() && Cast<Engine>(m_ParentTrain))
    {
        if (m_ParentTrain->CurrentState() != eTrainState::TURN)
            m_ParentTrain->CrashTrain();
        return false;
    }
    PlaySoundAt(this, Wagon::COUPLING_CLIP_NAME);
    // One from the middle of another train leaves that. Were its old leader to hold on to it, trains could end up in a circle.
    other->DetachFromFrontTrain();
    m_AttachedCoupler = other->FrontTrainCoupler();
    m_AttachedCoupler->m_AttachedCoupler = this;
    other->UpdateDriverStatus();
    if (force || !other->DistanceBehind(*m_ParentTrain))
        RefreshAndReposition();
    return true;
}

bool TrainCoupler::Refuses(Ref<BasicTrain> other) const
{
    // A wreck beside the track would lead the train once that turns, and hold it there.
    if (m_ParentTrain->IsWreck() || other->IsWreck())
        return true;
    if (GetAttachedTrain() == other || other == m_ParentTrain->GetFrontTrain())
        return true;
    // There is somebody already, so the newcomer bumps into him.
    if (HasAttachedTrain())
        other->GetTrainEventHandler()->HandleEvent(Global::EventData::TrainEvents::FACEOFF_EVENT);
    return HasAttachedTrain();
}

void TrainCoupler::DetachTrain()
{
    const Ref<BasicTrain> other = GetAttachedTrain();
    if (!other)
        return;
    m_AttachedCoupler->m_AttachedCoupler = nullptr;
    m_AttachedCoupler = nullptr;
    other->ClearDestinationPathIds();
    other->UpdateTrainStatus();
    m_ParentTrain->UpdateTrainStatus();
}

// Keeping together

void TrainCoupler::CheckAndReposition()
{
    const Ref<BasicTrain> other = GetAttachedTrain();
    if (!other)
        return;
    // In the menu a layout is larger than its tiles say.
    if (Owner()->ToLocal(m_AttachedCoupler->Owner()->Position()).Length() > MAX_DISTANCE_TOLERANCE)
        return m_ParentTrain->DetachRearTrain();

    // Measured along the track: in bends the hooks themselves always gape a little.
    const std::optional<float> distance = other->DistanceBehind(*m_ParentTrain);
    if (!distance)
        return RefreshAndReposition();
    if (std::abs(*distance - Spacing()) > SMALLEST_GAP)
        other->PlaceBehind(*m_ParentTrain, MoveTowards(*distance, Spacing(), CLOSING_SPEED * FrameTime()));
}

void TrainCoupler::RefreshAndReposition()
{
    const Convoy cars = m_ParentTrain->GetAllTrains();
    auto leader = std::ranges::find(cars, m_ParentTrain);
    for (; leader != cars.end() && leader + 1 != cars.end(); ++leader)
        if (const Ref<BasicTrain> car = leader[1]; !car->PlaceBehind(**leader, (*leader)->RearTrainCoupler()->Spacing()))
            return;
}

// Repair

void TrainCoupler::OnFrame()
{
    if (!PauseManager::IsPaused())
        Validate();
}

void TrainCoupler::Validate()
{
    if (m_AttachedCoupler && m_AttachedCoupler->m_AttachedCoupler != Ref(this))
        m_AttachedCoupler = nullptr;
}
}
