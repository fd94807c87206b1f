/*
 * Lowers the door of a castle once it is both loaded and placed, raises it again on removal, and
 * keeps two ropes stretched between their anchors meanwhile. Loading and placing may come in
 * either order: each leads to ShowDoor, and the later one finds everything it needs. A single
 * tween turns the pivot and redraws the ropes as it goes; OnFrame redraws them when the castle
 * itself has moved.
 */
#include "game/stunts/rides/SpookyCastleGridObjectComponent.h"

#include "core/notifications/Notification.h"
#include "core/time/PauseManager.h"
#include "engine/tween/Motions.h"
#include "game/grid/pieces/GridObject.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(SpookyCastleGridObjectComponent, m_DoorPivot, m_LeftStartRopeAnchor, m_LeftEndRopeAnchor, m_LeftRopeRenderer,
              m_RightStartRopeAnchor, m_RightEndRopeAnchor, m_RightRopeRenderer, m_DoorAutoLoader, m_ParentGridObject)

namespace
{
constexpr float DOOR_SECONDS = 0.5f;
}

void SpookyCastleGridObjectComponent::OnCreate()
{
    Super::OnCreate();
    if (m_DoorAutoLoader)
    {
        m_DoorAutoLoader->RegisterObserver(this);
        // The door arrives inactive and stays so until ShowDoor, or a ghost would show it while
        // still being carried.
        m_DoorAutoLoader->m_DeactivateGeneratedObjectOnLoad = true;
    }
    HideRope();
    if (m_DoorPivot)
        m_DoorPivot->SetLocalAngles({INIT_ROTATION_X, 0, 0});
    UpdateRope();
}

void SpookyCastleGridObjectComponent::OnDestroy()
{
    Super::OnDestroy();
    // The tween calls UpdateRope and HideRope on this object, so it must not run on after it.
    m_RotateTweener.Kill();
    if (m_DoorAutoLoader)
        m_DoorAutoLoader->UnregisterObserver(this);
}

void SpookyCastleGridObjectComponent::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    if (news && news->Key == AutoLoader::AUTO_LOAD_COMPLETE_KEY && Cast<AutoLoader>(subject) == m_DoorAutoLoader)
        OnDoorAutoLoaderCompleted();
}

void SpookyCastleGridObjectComponent::OnDoorAutoLoaderCompleted()
{
    m_DoorAutoLoader->UnregisterObserver(this);
    // A ghost waits for OnGridObjectPlaced to show its door. Without a parent object, the castle
    // counts as a real one.
    if (!m_ParentGridObject || !m_ParentGridObject->IsInGhostState())
        ShowDoor();
}

// The door

void SpookyCastleGridObjectComponent::OnGridObjectPlaced(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectPlaced(gridHandler);
    ShowDoor();
}

void SpookyCastleGridObjectComponent::ShowDoor()
{
    const Ref<SceneObject> door = m_DoorAutoLoader ? m_DoorAutoLoader->GeneratedSceneObject() : nullptr;
    // Placed before loading is done, there is nothing to show yet; OnDoorAutoLoaderCompleted comes
    // back here.
    if (!door)
        return;
    door->SetActive(true);
    // The ropes are laid along the anchors before they are shown, so they don't appear where they
    // last were.
    UpdateRope();
    ShowRope();
    TurnDoor(END_ROTATION_X);
}

void SpookyCastleGridObjectComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectRemoved(gridHandler);
    TurnDoor(INIT_ROTATION_X);
    // This has to follow TurnDoor, which puts a new tween in m_RotateTweener. The ropes stay
    // visible until the door is up.
    m_RotateTweener.OnComplete(this, &SpookyCastleGridObjectComponent::HideRope);
}

void SpookyCastleGridObjectComponent::TurnDoor(float angle)
{
    // An unfinished turn would go on pulling the pivot towards its old angle.
    m_RotateTweener.Kill();
    // Placing turns it from 75 to 28.26 degrees, 46.74 in half a second.
    if (m_DoorPivot)
        m_RotateTweener = TurnTo(m_DoorPivot, {angle, 0, 0}, DOOR_SECONDS).OnStep(this, &SpookyCastleGridObjectComponent::UpdateRope);
}

// Its ropes

void SpookyCastleGridObjectComponent::SetRopesActive(bool isActive)
{
    for (const Ref<LineRenderer>& rope : {m_LeftRopeRenderer, m_RightRopeRenderer})
        if (rope)
            rope->Owner()->SetActive(isActive);
}

void SpookyCastleGridObjectComponent::UpdateRope()
{
    const auto span = [](const Ref<LineRenderer>& rope, const Ref<SceneObject>& start, const Ref<SceneObject>& end)
    {
        // A rope that lacks its renderer or an anchor is left out; the other is still drawn.
        if (rope && start && end)
            rope->SetPoints({start->Position(), end->Position()});
    };
    span(m_LeftRopeRenderer, m_LeftStartRopeAnchor, m_LeftEndRopeAnchor);
    span(m_RightRopeRenderer, m_RightStartRopeAnchor, m_RightEndRopeAnchor);
    m_LastPosition = Owner()->Position();
}

// They follow a castle that is carried, or falls.
void SpookyCastleGridObjectComponent::OnFrame()
{
    // SetRopesActive switches both ropes together, so the right one is asked for both. A castle at
    // rest costs no redrawing.
    if (!PauseManager::IsPaused() && m_RightRopeRenderer && m_RightRopeRenderer->Owner()->IsActiveSelf() &&
        !(Owner()->Position() == m_LastPosition))
        UpdateRope();
}
}
