#include "game/track/LoopPayoffProb.h"

#include "core/time/PauseManager.h"
#include "game/catalogue/VOController.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPath.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(LoopPayoffProb, m_Velocity, m_PayoffParticles)

void LoopPayoffProb::StartPayoff(const std::vector<std::string>& pathIds)
{
    VOController::PlayCheerVo();
    const Ref<TrackController> controller = TrackController::Instance();
    const Ref<TrackPath> first = controller->GetTrackPath(pathIds.at(0)), second = controller->GetTrackPath(pathIds.at(1));
    SetDestinationPathIds(pathIds);

    // It leaves the first path through the end at which the second one goes on.
    const bool isTowardEnd = std::ranges::any_of(second->Anchors(), [&](const Ref<TrackAnchor>& anchor)
                                                 { return TrackController::DoMeet(anchor, first->EndAnchor()); });
    PlaceOn(first, 0, isTowardEnd);
    m_Move = true;
    m_PayoffParticles->Play();
}

void LoopPayoffProb::OnFrame()
{
    if (!m_Move || PauseManager::IsPaused())
        return;
    // It has come round, or the child has taken a piece out of the ring.
    if (!CurrentTrackPath())
        return Stop();
    MoveBy(m_Velocity * FrameTime());
}

Ref<TrackPath> LoopPayoffProb::GetNextTrackPath() { return TakeDestinationPath(); }

void LoopPayoffProb::Stop(bool immediately)
{
    m_Move = false;
    if (immediately)
        m_PayoffParticles->StopAndClear();
    else
        m_PayoffParticles->Stop();
}
}
