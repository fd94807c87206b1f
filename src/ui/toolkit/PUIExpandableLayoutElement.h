#pragma once

#include "engine/canvas/LayoutElement.h"
#include "engine/tween/Ease.h"
#include "ui/toolkit/CanvasElementEvents.h"
#include "ui/toolkit/IPUIButton.h"

namespace game
{
class PUILayoutElement : public LayoutElement, public IPUIElement
{
    ENGINE_CLASS(PUILayoutElement, LayoutElement)
};

// A block that opens and closes, and moves what lies around it. Its object has CanvasElementEvents, too.
class PUIExpandableLayoutElement : public PUILayoutElement
{
    ENGINE_CLASS(PUIExpandableLayoutElement, PUILayoutElement)

public:
    // Closed comes too when it has appeared closed.
    Event<> OpenStarted, Opened, Closed;

    void Open();
    void Close();
    bool IsOpen() const { return PreferredHeight() > 0 && PreferredHeight() == m_OpenedHeight; }
    bool IsClosed() const { return PreferredHeight() == UNSET || PreferredHeight() == m_ClosedHeight; }
    // Measures its content anew. An open one takes the new size at once.
    void UpdateConstraints();

    // The largest that any of them wants to be, once all below the root are laid out.
    static Vector2 GetMaxPreferredSize(const std::vector<Ref<RectTransform>>& rects, Ref<RectTransform> root);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    static constexpr float UNSET = -1;

    void Animate(float from, float to, float seconds, eEase ease, void (PUIExpandableLayoutElement::*end)());
    void SetRatio(float ratio);
    void SetToggleObjectsActive(bool isActive);
    void OnLayoutCompleted();
    void OnOpened() { Opened.Raise(); }
    void OnClosed();

    // Whether the opened size is that of the content.
    bool m_MatchContentWidth = false, m_MatchContentHeight = false;
    eEase m_CloseEaseType = eEase::IN_QUAD, m_OpenEaseType = eEase::OUT_QUAD;
    float m_CloseDuration = 0.25f, m_OpenDuration = 0.25f;
    float m_ClosedHeight = 0, m_ClosedWidth = 300, m_OpenedWidth = 300, m_OpenedHeight = 300;
    // Hidden while it is closed.
    std::vector<Ref<SceneObject>> m_ToggleObjects;
};
}
