#pragma once

#include "ui/widgets/lists/ScrollBehaviour.h"

namespace game
{
// Moves a list by one entry for each swipe. Less than a swipe, and it goes back.
class OneSlideScrollBehaviour : public ScrollBehaviour
{
public:
    static constexpr float MIN_SCROLL_THRESHOLD = 0.01f, MAX_SCROLL_THRESHOLD = 0.5f;

    explicit OneSlideScrollBehaviour(Ref<ScrollItemController> list);

    // See ScrollItemController.
    void SetVelocityThreshold(float velocity) { m_VelocityThreshold = velocity; }
    void SetScrollThreshold(float threshold) { m_ScrollThreshold = std::clamp(threshold, MIN_SCROLL_THRESHOLD, MAX_SCROLL_THRESHOLD); }

    bool OnScrollTouchStart(Ref<ScrollTouchController> touch) override;
    void OnScrollTouchEnd(Ref<ScrollTouchController> touch) override;
    void StopScroll() override;

private:
    // Upwards 1, downwards -1, back 0.
    int ChooseSlide(Ref<ScrollTouchController> touch) const;

    float m_VelocityThreshold;
    float m_ScrollThreshold;

    // When the touch began: the selected slot, its entry, and where the finger had the list.
    int m_StartContainerIndex = 0, m_StartItemIndex = 0;
    Vector3 m_StartPosition;
};
}
