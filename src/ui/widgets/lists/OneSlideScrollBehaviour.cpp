/*
 * Compares the end of a touch with its start and sends the list on by one entry or back to the
 * selected one. OnScrollTouchStart keeps the selection and the drag position, ChooseSlide judges
 * them against speed and distance at the end, and ScrollTo does the moving.
 */
#include "ui/widgets/lists/OneSlideScrollBehaviour.h"

#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollItemController.h"
#include "ui/widgets/lists/ScrollTouchController.h"

namespace game
{
OneSlideScrollBehaviour::OneSlideScrollBehaviour(Ref<ScrollItemController> list)
    : ScrollBehaviour(list), m_VelocityThreshold(list->VelocityThreshold())
{
    // Through the setter, so that the list's value is clamped too: 0.8 becomes 0.5.
    SetScrollThreshold(list->ScrollThreshold());
}

bool OneSlideScrollBehaviour::OnScrollTouchStart(Ref<ScrollTouchController> touch)
{
    m_ScrollItemController->FindSelectedComponent();
    m_StartContainerIndex = m_ScrollItemController->SelectedIndex();
    m_StartItemIndex = SelectedDataIndex();
    m_StartPosition = touch->DragPositionOffSet();
    return ScrollBehaviour::OnScrollTouchStart(touch);
}

void OneSlideScrollBehaviour::OnScrollTouchEnd(Ref<ScrollTouchController> touch)
{
    ScrollItemController& list = *m_ScrollItemController;
    list.FindSelectedComponent();
    int slot = list.SelectedIndex();
    if (const int slide = ChooseSlide(touch); slide != 0)
        slot = slide > 0 ? list.GetNextIndex(slot) : list.GetPreviousIndex(slot);
    // Without a slide the goal is the selected entry itself, which brings it back to the centre.
    // The closest way keeps a looping list from going all round.
    ScrollTo(m_ScrollVelocity, list.ScrollItemReferenceIndex()[slot], true, false);
    list.NotifyObservers(touch);
}

int OneSlideScrollBehaviour::ChooseSlide(Ref<ScrollTouchController> touch) const
{
    const ScrollItemController& list = *m_ScrollItemController;
    // The finger has already brought another entry to the centre.
    if (list.SelectedIndex() != m_StartContainerIndex || SelectedDataIndex() != m_StartItemIndex)
        return 0;
    // Beyond the ends of a list there is nothing to slide to.
    const auto slide = [&](float way)
    {
        // Of five entries, 4 is the last one upwards and 0 the last one downwards.
        const int last = way > 0 ? list.GetScrollData()->Count() - 1 : 0;
        return way == 0 || (!list.IsLoopable() && SelectedDataIndex() == last) ? 0 : way > 0 ? 1 : -1;
    };
    // A quick flick is enough, however short. Only slower touches are measured by distance.
    if (const auto velocity = ReleaseVelocity(touch->DragPositionOffSet()); velocity && std::abs(*velocity) >= m_VelocityThreshold)
        return slide(*velocity);
    const float way = list.Along(touch->DragPositionOffSet() - m_StartPosition);
    const Vector2 tolerance = touch->DragDeltaTolerance();
    // With a space of 200 and a threshold of 0.25, a way of 49 goes back and one of 50 slides, if
    // it is also more than the tolerance.
    if (std::abs(way) <= (list.IsVertical() ? tolerance.y : tolerance.x) || std::abs(way) < list.GetSelectedItemSpace() * m_ScrollThreshold)
        return 0;
    return slide(way);
}

// Glides to the selected entry at the snap speed, where the base class would put it there at once.
void OneSlideScrollBehaviour::StopScroll()
{
    if (m_SnapSpeed > 0 && m_ScrollItemController->SnapItems())
        ScrollTo(m_SnapSpeed, SelectedDataIndex(), true, false);
    else
        ScrollBehaviour::StopScroll();
}
}
