/*
 * Runs a gesture as a chain of tweens on m_HintObject: ShowHintObject, MoveHintOnPath and
 * HideHintObject each start the next step on completion, and the last reports
 * OnHintBehaviourEnded. Derived classes replace single steps and must keep the chain going.
 * Killing the object's tweens breaks the chain at any point.
 */
#include "game/builder/hints/PathHint.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(PathHint, m_HintObject, m_Path, m_MouvementDuration, m_Paths, m_ShowDuration, m_HideDuration)

void PathHint::OnCreate()
{
    // Reads the scale first, because the base OnCreate may start the hint at once.
    InitializeHint();
    if (m_HintObject)
        m_HintObject->SetActive(false);
    Super::OnCreate();
}

void PathHint::InitializeHint()
{
    // A second pass could take a scale from the middle of a tween as the initial one.
    if (IsInitialized())
        return;
    if (m_HintObject)
        m_InitialScale = m_HintObject->LocalScale();
    if (m_Path)
        m_Path->PreCalculatePoints();
    for (const PathData& named : m_Paths)
        named.m_Path->PreCalculatePoints();
    Super::InitializeHint();
}

void PathHint::StartHint()
{
    // Steps left from an earlier start would otherwise go on beside the new run.
    Tweens::Kill(m_HintObject);
    m_CurrentPath = m_Path;
    Super::StartHint();
}

void PathHint::StartHint(const std::string& hintId)
{
    m_CurrentPath = nullptr;
    SetPath(hintId);
    if (!m_CurrentPath)
        m_CurrentPath = m_Path;
    Tweens::Kill(m_HintObject);
    Super::StartHint();
}

void PathHint::SetPath(const std::string& hintId)
{
    const auto found = std::ranges::find(m_Paths, hintId, &PathData::m_PathName);
    // Replaces m_Path too, so a later StartHint without a name uses this way. An unknown name
    // changes nothing.
    if (found != m_Paths.end())
        m_Path = m_CurrentPath = found->m_Path;
}

void PathHint::StartHintBehaviour()
{
    Super::StartHintBehaviour();
    ShowHintObject();
}

bool PathHint::PlaceAtStart(float scale)
{
    if (!m_Path || !m_HintObject || m_Path->PathPoints().empty())
    {
        LogError("No path and/or hintobject present on the PathHint");
        return false;
    }
    // A trail behind it begins anew.
    m_HintObject->SetActive(false);
    m_HintObject->SetPosition(m_CurrentPath->PathWorldPoints().front());
    // Relative to the object's own size: an initial scale of 2 placed with 1.5 gives 3.
    m_HintObject->SetLocalScale(m_InitialScale * scale);
    m_HintObject->SetActive(true);
    return true;
}

Tween PathHint::ScaleHintTo(float scale, float seconds) { return ScaleTo(m_HintObject, m_InitialScale * scale, seconds); }

void PathHint::ShowHintObject()
{
    if (PlaceAtStart(0))
        ScaleHintTo(1, m_ShowDuration).Ease(eEase::OUT_BOUNCE).OnComplete(this, &PathHint::MoveHintOnPath);
}

void PathHint::MoveHintOnPath()
{
    MoveAlong(m_HintObject, m_CurrentPath->PathWorldPoints(), m_MouvementDuration, ePath::STRAIGHT)
        .Ease(eEase::LINEAR)
        .OnComplete(this, &PathHint::HideHintObject);
}

void PathHint::HideHintObject() { ScaleHintTo(0, m_HideDuration).Ease(eEase::LINEAR).OnComplete(this, &PathHint::OnHintBehaviourEnded); }

void PathHint::Rewind()
{
    if (!m_HintObject)
        return;
    Tweens::Kill(m_HintObject);
    m_HintObject->SetLocalScale(m_InitialScale);
    if (m_CurrentPath)
        m_HintObject->SetPosition(m_CurrentPath->GetPointOnPath(0, eSpace::WORLD));
}

void PathHint::StopHint()
{
    // Leaves the object's visibility as it is, unlike EndHint, which hides it.
    Rewind();
    Super::StopHint();
}

void PathHint::EndHint()
{
    if (m_HintObject)
        m_HintObject->SetActive(false);
    Rewind();
    // Comes last because it calls m_OnHintEnded, and a callback that starts the hint again must
    // not have its start undone by the rewind.
    Super::EndHint();
}
}
