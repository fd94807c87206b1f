#pragma once

#include "engine/render/LineRenderer.h"
#include "engine/tween/Tween.h"
#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
// A castle whose drawbridge comes down when it is put on the board. Two ropes hold it.
class SpookyCastleGridObjectComponent : public GridObjectComponent
{
    ENGINE_CLASS(SpookyCastleGridObjectComponent, GridObjectComponent)

public:
    // Of the door, about its hinge: pulled up, and down.
    static constexpr float INIT_ROTATION_X = 75;
    static constexpr float END_ROTATION_X = 28.26f;

    void OnGridObjectPlaced(Ref<GridHandler> gridHandler) override;
    void OnGridObjectRemoved(Ref<GridHandler> gridHandler) override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;
    eGhostPart GhostPart() const override { return eGhostPart::BESIDE_RAILS; }

    void ShowDoor();
    void ShowRope() { SetRopesActive(true); }
    void HideRope() { SetRopesActive(false); }
    void UpdateRope();
    void OnDoorAutoLoaderCompleted();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void SetRopesActive(bool isActive);
    void TurnDoor(float angle);

    Ref<SceneObject> m_DoorPivot;
    Ref<SceneObject> m_LeftStartRopeAnchor, m_LeftEndRopeAnchor, m_RightStartRopeAnchor, m_RightEndRopeAnchor;
    Ref<LineRenderer> m_LeftRopeRenderer, m_RightRopeRenderer;
    Ref<AutoLoader> m_DoorAutoLoader;
    Ref<GridObject> m_ParentGridObject;

    Tween m_RotateTweener;
    // Where the castle was when the ropes were drawn.
    Vector3 m_LastPosition;
};
}
