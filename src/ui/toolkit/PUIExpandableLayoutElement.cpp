/*
 * Opens and closes a block by animating its preferred size between two ends. Open shows the toggle
 * objects, measures the content and runs a ratio from 0 to 1; Close runs it back, and the objects
 * are hidden at its end. SetRatio turns the ratio into a size. No flag holds the state: IsOpen and
 * IsClosed compare the preferred height with the two ends, so whoever sets that height changes
 * their answer.
 */
#include "ui/toolkit/PUIExpandableLayoutElement.h"

#include "engine/device/DeviceFacts.h"
#include "engine/tween/Motions.h"
#include "ui/toolkit/PUIEventSystem.h"

namespace game
{
ENGINE_FIELDS(PUILayoutElement)
ENGINE_FIELDS(PUIExpandableLayoutElement, m_MatchContentWidth, m_MatchContentHeight, m_CloseEaseType, m_OpenEaseType, m_CloseDuration,
              m_OpenDuration, m_ClosedHeight, m_ClosedWidth, m_OpenedWidth, m_OpenedHeight, m_ToggleObjects)

void PUIExpandableLayoutElement::OnCreate()
{
    constexpr int RAM_THRESHOLD_FOR_ANIMATIONS = 1024;
    Super::OnCreate();
    // Below 1024 both durations become 0, whatever was configured; exactly 1024 keeps them.
    if (DeviceFacts().m_Megabytes < RAM_THRESHOLD_FOR_ANIMATIONS)
        m_OpenDuration = m_CloseDuration = 0;
}

void PUIExpandableLayoutElement::OnEnable()
{
    Super::OnEnable();
    Owner()->GetOrAdd<CanvasElementEvents>()->LayoutCompleted.AddOnce(this, &PUIExpandableLayoutElement::OnLayoutCompleted);
}

void PUIExpandableLayoutElement::OnDisable()
{
    if (const auto events = Get<CanvasElementEvents>())
        events->LayoutCompleted.Remove(this, &PUIExpandableLayoutElement::OnLayoutCompleted);
    Super::OnDisable();
}

// Opening and closing

void PUIExpandableLayoutElement::Open()
{
    OpenStarted.Raise();
    // The objects are shown before the measuring so that their size counts, and the measuring
    // precedes the animation, whose steps read the sizes.
    SetToggleObjectsActive(true);
    UpdateConstraints();
    Animate(0, 1, m_OpenDuration, m_OpenEaseType, &PUIExpandableLayoutElement::OnOpened);
}

void PUIExpandableLayoutElement::Close() { Animate(1, 0, m_CloseDuration, m_CloseEaseType, &PUIExpandableLayoutElement::OnClosed); }

void PUIExpandableLayoutElement::Animate(float from, float to, float seconds, eEase ease, void (PUIExpandableLayoutElement::*end)())
{
    Tweens::Kill(this);
    // Shared by both lambdas, which are still called after this method has returned.
    const auto ratio = std::make_shared<float>(from);
    const auto move = [this, ratio](float value) { SetRatio(*ratio = value); };
    engine::Animate(this, [ratio] { return *ratio; }, move, to, seconds).Ease(ease).OnComplete(this, end);
}

void PUIExpandableLayoutElement::SetRatio(float ratio)
{
    SetPreferredHeight(Lerp(m_ClosedHeight, m_OpenedHeight, ratio));
    SetPreferredWidth(Lerp(m_ClosedWidth, m_OpenedWidth, ratio));
}

void PUIExpandableLayoutElement::SetToggleObjectsActive(bool isActive)
{
    for (const Ref<SceneObject>& object : m_ToggleObjects)
        if (object)
            object->SetActive(isActive);
}

void PUIExpandableLayoutElement::OnLayoutCompleted()
{
    // A block that appears closed has run no closing animation, so its objects are hidden from
    // here.
    if (IsClosed())
        OnClosed();
}

void PUIExpandableLayoutElement::OnClosed()
{
    SetToggleObjectsActive(false);
    // Whoever uses keys stays on the one that has closed it.
    if (!EventSystem::AreKeysUsed())
        PUIEventSystem::SetSelectedSceneObject({});
    Closed.Raise();
}

// Sizes

void PUIExpandableLayoutElement::UpdateConstraints()
{
    // Asked before anything changes. If matched content grows from 300 to 360, an open block
    // compares 300 with 300 here; later it would compare with 360 and seem not to be open.
    const bool wasOpen = IsOpen();
    const float before = PreferredHeight();
    // The block's own rectangle is measured too, and the height set earlier would count.
    SetPreferredHeight(UNSET);
    if (m_MatchContentWidth || m_MatchContentHeight)
    {
        const Vector2 size = GetMaxPreferredSize(Owner()->GetAllBelow<RectTransform>(), GetRectTransform());
        m_OpenedWidth = m_MatchContentWidth ? size.x : m_OpenedWidth;
        m_OpenedHeight = m_MatchContentHeight ? size.y : m_OpenedHeight;
    }
    // A negative length could be mistaken for UNSET.
    for (float* const length : {&m_ClosedWidth, &m_ClosedHeight, &m_OpenedWidth, &m_OpenedHeight})
        *length = std::max(*length, 0.0f);
    if (wasOpen)
        SetRatio(1);
    else
        SetPreferredHeight(before);
}

Vector2 PUIExpandableLayoutElement::GetMaxPreferredSize(const std::vector<Ref<RectTransform>>& rects, Ref<RectTransform> root)
{
    CanvasLayout::Rebuild(root);
    Vector2 size;
    // Each axis has its own maximum: 100 x 40 and 80 x 60 give 100 x 60.
    for (const Ref<RectTransform>& rect : rects)
        size = {std::max(size.x, CanvasLayout::PreferredSize(rect, eAxis::HORIZONTAL)),
                std::max(size.y, CanvasLayout::PreferredSize(rect, eAxis::VERTICAL))};
    return size;
}
}
