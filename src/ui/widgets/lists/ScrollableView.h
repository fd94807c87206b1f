#pragma once

#include "core/notifications/Subject.h"
#include "core/touch/TouchableComponent.h"
#include "engine/base/Bounds.h"

namespace engine
{
class BoxCollider;
class Renderer;
}

namespace game
{
class UIButton;

// Something long behind a window, such as a page of help: the finger pulls it along, it coasts, and it never leaves the window
// empty. The window is the box collider beside it. Observers are told an eTouchPhase: the touch began, the page moved, the touch
// ended.
class ScrollableView : public Subject, public ITouchable
{
    ENGINE_CLASS(ScrollableView, Subject)

public:
    // After the page has changed.
    void Refresh();
    // To its first or last position.
    void SnapTopOrLeft();
    void SnapBottomOrRight();

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    // Upwards, or to the left: the way in which the page goes to show more.
    float Along(Vector3 point) const { return m_IsVertical ? point.y : -point.x; }
    float FingerPlace(const TouchEvent& event) const;
    // Where something begins and ends, along the page.
    struct sStretch
    {
        float m_Begin, m_End;
    };
    sStretch Window() const;
    sStretch Page() const;
    void MoveWithDelta(float delta);
    void PlacePage(float way);
    void ClipBoxToScreen();
    void UpdateClipingShader();

    Ref<SceneObject> m_ScrollingObject;
    // A finger that pulls the page doesn't press them.
    std::vector<Ref<UIButton>> m_ButtonsToCancelOnMove;
    eTouchPriority m_TouchPriority = eTouchPriority::INTERFACE6;
    bool m_HandleMultiTouches = true;
    bool m_IsVertical = true;
    // The window ends where the screen does. The middle of the screen is that of an object, if one is set.
    bool m_IsClipBoxToScreen = false;
    Ref<SceneObject> m_ParentRoot;
    std::string m_VerticalClipShader = "Pembo Studios/Clip Height Alpha", m_HorizontalClipShader = "Pembo Studios/Clip Width Alpha";
    std::string m_VerticalTextClipShader = "Pembo Studios/Clipped Height 3D Text Shader";
    std::string m_HoriontalTextClipShader = "Pembo Studios/Clipped Width 3D Text Shader";

    TouchableComponent m_Touch{this, false};
    Ref<BoxCollider> m_BoxCollider;
    // Of the window, before it is clipped.
    Bounds m_Box;
    float m_LastTouchPlace = 0;
    double m_LastTouchTime = 0;
    bool m_IsDragging = false;
    // Of the finger, then of the page that coasts; units in a second.
    float m_DragSpeed = 0;
    bool m_IsAutoMoving = false;
    Vector3 m_LastPosition, m_LastPageSize;
};
}
