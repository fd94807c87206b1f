/*
 * Sets the scale to zero and tweens it back to what it was, with a slight overshoot.
 */
#include "game/grid/pieces/effects/PopUp.h"

#include "engine/tween/Motions.h"

namespace game
{
void PopUp(Ref<SceneObject> visuals)
{
    if (!visuals)
        return;
    const Vector3 scale = visuals->LocalScale();
    visuals->SetLocalScale({0, 0, 0});
    ScaleTo(visuals, scale, 0.3f).Ease(eEase::OUT_BACK);
}
}
