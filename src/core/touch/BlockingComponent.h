/*
 * A receiver that claims and swallows each finger offered, so handlers behind it are not asked.
 */
#pragma once

#include "core/touch/BaseTouchComponent.h"

namespace game
{
// Takes every finger and does nothing with it.
class BlockingComponent final : public BaseTouchComponent
{
public:
    // Otherwise a second finger would be refused and pass to what lies behind.
    explicit BlockingComponent(Ref<Component> owner) : BaseTouchComponent(owner, true) { GetTouchHandler().m_HandleMultipleTouch = true; }

    bool FingerBegin(const TouchEvent&) override { return true; }
    void FingerMove(const TouchEvent&) override {}
    void FingerEnd(const TouchEvent&) override {}
    void FingerCancel(const TouchEvent&) override {}
};
}
