#pragma once

#include "ui/widgets/lists/ScrollBehaviour.h"

namespace game
{
// Lets a list coast on when the finger has let go, slower and slower, until it settles.
class MomentumScrollBehaviour : public ScrollBehaviour
{
public:
    explicit MomentumScrollBehaviour(Ref<ScrollItemController> list);

    bool IsScrollingMomentum() const { return m_IsScrollingMomentum; }
    // When the present touch began.
    bool WasCoasting() const { return m_WasCoasting; }
    void SetDecceleration(float decceleration) { m_Decceleration = decceleration; }
    void SetIgnoreTapOnScrollingMomentum(bool ignoreTap) { m_IgnoreTapOnScrollingMomentum = ignoreTap; }
    // Once round the whole list.
    virtual void Scroll360();

    bool OnScrollTouchStart(Ref<ScrollTouchController> touch) override;
    void OnScrollTouchEnd(Ref<ScrollTouchController> touch) override;
    void OnItemContainerTouchEnd(Ref<ItemContainer> container) override;
    void ScrollTo(float velocity, int dataIndex, bool scrollToClosest, bool ignoreCurrentIndex) override;
    void ResetScrollState() override;

protected:
    void CheckScrollEnd() override;
    virtual void Deccelerate();

private:
    void ScrollAtMomemtumVelocity(float velocity);

    float m_Decceleration;
    // A tap that stops the list is none.
    bool m_IgnoreTapOnScrollingMomentum;
    bool m_IsScrollingMomentum = false;
    bool m_WasCoasting = false;
    bool m_IsScrolling360 = false;
    float m_RemainingDistanceToAutoScroll = 0;
};
}
