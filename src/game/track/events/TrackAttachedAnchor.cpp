#include "game/track/events/TrackAttachedAnchor.h"

#include "game/track/TrackPath.h"
#include "game/track/events/TrackAttachedEventController.h"

namespace game
{
ENGINE_FIELDS(TrackAttachedAnchor, m_TrackPath, m_RatioOnPath, m_IsReversed)

void TrackAttachedAnchor::OnCreate()
{
    if (const Ref<TrackAttachedEventController> controller = TrackAttachedEventController::Instance())
        controller->RegisterTrackAttachedAnchor(this);
    if (m_TrackPath)
        m_TrackPath->m_OnBezierUpdated.AddOnce(this, &TrackAttachedAnchor::Snap);
}

void TrackAttachedAnchor::OnDestroy()
{
    if (!TrackAttachedEventController::IsInstanceNull())
        TrackAttachedEventController::Instance()->RemoveTrackAttachedAnchor(this);
    SetTrackPath({});
}

void TrackAttachedAnchor::SetTrackPath(Ref<TrackPath> path)
{
    if (m_TrackPath)
        m_TrackPath->m_OnBezierUpdated.Remove(this, &TrackAttachedAnchor::Snap);
    m_TrackPath = path;
    if (m_TrackPath)
        m_TrackPath->m_OnBezierUpdated.AddOnce(this, &TrackAttachedAnchor::Snap);
}

void TrackAttachedAnchor::SetRatioOnPath(float ratio)
{
    m_RatioOnPath = ratio;
    Snap();
}

void TrackAttachedAnchor::Snap()
{
    if (!m_TrackPath)
        return;
    const Vector3 forward = m_TrackPath->Owner()->DirectionToWorld(m_TrackPath->GetLocalForward(m_RatioOnPath));
    Owner()->SetPosition(m_TrackPath->GetPointOnPath(m_RatioOnPath));
    Owner()->SetRotation(Quaternion::Look(m_IsReversed ? -forward : forward, m_TrackPath->GetWorldUp(m_RatioOnPath)));
}
}
