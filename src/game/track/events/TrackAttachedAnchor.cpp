/*
 * Keeps an object at a ratio along a path. The path calls Snap when its curve changes, and a new
 * ratio calls it too. From OnCreate to OnDestroy each anchor is in one shared list, which lookups
 * of markers go through.
 */
#include "game/track/events/TrackAttachedAnchor.h"

#include "engine/base/PerRun.h"
#include "game/track/TrackPath.h"

namespace game
{
ENGINE_FIELDS(TrackAttachedAnchor, m_TrackPath, m_RatioOnPath, m_IsReversed)

namespace
{
PerRun<std::vector<Ref<TrackAttachedAnchor>>> s_All;
}

const std::vector<Ref<TrackAttachedAnchor>>& TrackAttachedAnchor::All() { return *s_All; }

void TrackAttachedAnchor::OnCreate()
{
    s_All->push_back(this);
    if (m_TrackPath)
        m_TrackPath->m_OnBezierUpdated.AddOnce(this, &TrackAttachedAnchor::Snap);
}

void TrackAttachedAnchor::OnDestroy()
{
    std::erase(*s_All, Ref(this));
    // Also takes Snap off the path's event, so that the path doesn't call an anchor that is gone.
    SetTrackPath({});
}

void TrackAttachedAnchor::SetTrackPath(Ref<TrackPath> path)
{
    if (m_TrackPath)
        m_TrackPath->m_OnBezierUpdated.Remove(this, &TrackAttachedAnchor::Snap);
    // Only the handler moves here. The object stays where it is until the next Snap.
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
