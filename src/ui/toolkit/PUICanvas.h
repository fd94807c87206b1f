#pragma once

#include "engine/canvas/CanvasGroup.h"

namespace game
{
// Stands beside a canvas and lets fingers through to it, or not.
class PUICanvas : public Component
{
    ENGINE_CLASS(PUICanvas, Component)

public:
    void SetTouchable(bool isTouchable)
    {
        if (const Ref<CanvasGroup> group = Get<CanvasGroup>())
            group->SetBlocksRaycasts(isTouchable);
    }
};
}
