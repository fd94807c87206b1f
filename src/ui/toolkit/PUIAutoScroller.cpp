/*
 * Brings the entry chosen by keys into view in a scrolling list. OnFollow passes over objects
 * outside the list's content and those that IsInView finds visible; for others ScrollToPosition
 * animates the list to the place that GetVerticalNormalizedPosition works out. Heights are
 * measured from the content's lower edge, since position 0 shows the list's end.
 */
#include "ui/toolkit/PUIAutoScroller.h"

#include "engine/tween/Motions.h"
#include "ui/toolkit/ScreenUtility.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(PUIAutoScroller, m_EaseType, m_AnimationDuration, m_EdgePadding)

void PUIAutoScroller::OnFollow(Ref<SceneObject> selected)
{
    // The scroller and its content are tested first because IsInView uses both unchecked.
    if (m_Scroller && m_Scroller->Content() && selected->IsBelow(m_Scroller->Content()->Owner()) && !IsInView(selected))
        ScrollToPosition(selected);
}

Vector2 PUIAutoScroller::Span(Ref<SceneObject> target) const
{
    const Ref<RectTransform> content = m_Scroller->Content();
    const auto corners = RectOf(target)->WorldCorners();
    const auto height = [&](Vector3 corner) { return content->Owner()->ToLocal(corner).y - content->GetRect().y; };
    return {height(corners[0]), height(corners[1])};
}

// Well within the screen, and not cut off by the list's own edges.
bool PUIAutoScroller::IsInView(Ref<SceneObject> target) const
{
    const Vector3 place = target->Position();
    const float view = m_Scroller->Viewport()->Size().y, hidden = m_Scroller->Content()->Size().y - view;
    // Lower edge of the visible part: content 2000 high, a view of 500 and position 0.5 give 0.5 *
    // 1500 = 750, so 750 to 1250 is seen.
    const float begin = m_Scroller->VerticalNormalizedPosition() * std::max(hidden, 0.0f);
    const Vector2 span = Span(target);
    return ScreenUtility::IsPointOnScreen({place.x, place.y}, -m_EdgePadding) && span.x >= begin && span.y <= begin + view;
}

void PUIAutoScroller::ScrollToPosition(Ref<SceneObject> target)
{
    if (!m_Scroller)
        return;
    // A new choice replaces a scroll still running, which would otherwise go on setting the
    // position too.
    Tweens::Kill(this);
    const Ref<ScrollView> list = m_Scroller;
    Animate(
        this, [list] { return list->VerticalNormalizedPosition(); }, [list](float at) { list->SetVerticalNormalizedPosition(at); },
        GetVerticalNormalizedPosition(target), m_AnimationDuration)
        .Ease(m_EaseType);
}

float PUIAutoScroller::GetVerticalNormalizedPosition(Ref<SceneObject> target) const
{
    // Of the list's height. Its last quarter is seen from the end.
    constexpr float SCROLLER_HEIGHT_SCALER = 0.75f;
    // Above and below the target.
    constexpr float MARGIN = 24;
    if (!m_Scroller || !m_Scroller->Content())
        return 0;
    const Ref<RectTransform> content = m_Scroller->Content();
    const float view = m_Scroller->Viewport()->Size().y, hidden = content->Size().y - view;
    const float place = content->Owner()->ToLocal(target->Position()).y - content->GetRect().y;
    // With content 2000 high, a view of 500 and a target from 250 to 350 placed at 300, this gives
    // 300 / 1500 = 0.2. The view would then begin at 300 and cut the target, so the bounds below
    // lower it to (250 - 24) / 1500 = 0.15. For a target too tall for both margins the outer max
    // wins, which favours its upper edge.
    float position = place / (content->Size().y * SCROLLER_HEIGHT_SCALER);
    // That alone would miss it in a list of many screens.
    if (const Vector2 span = Span(target); hidden > 0)
        position = std::max((span.y + MARGIN - view) / hidden, std::min(position, (span.x - MARGIN) / hidden));
    return std::clamp(position, 0.0f, 1.0f);
}
}
