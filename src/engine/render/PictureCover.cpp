/*
 * Keeps the enabled covers in a list and, when asked for a camera, returns the largest rectangle
 * that one of them hides from it, or none.
 */
#include "engine/render/PictureCover.h"

#include "engine/render/Camera.h"

namespace engine
{
ENGINE_FIELDS(PictureCover)

namespace
{
PerRun<std::vector<Ref<PictureCover>>> s_Covers;
bool IsOnWholeScreen(const Camera& camera) { return !camera.Target() && camera.Viewport() == Rect{0, 0, 1, 1}; }
}

void PictureCover::OnEnable() { s_Covers->push_back(this); }
void PictureCover::OnDisable() { std::erase(*s_Covers, Ref<PictureCover>(this)); }

std::optional<Rect> PictureCover::Over(const Camera& camera)
{
    std::optional<Rect> largest;
    if (s_Covers->empty() || !IsOnWholeScreen(camera))
        return largest;
    for (const Ref<PictureCover>& cover : *s_Covers)
    {
        const Ref<Camera> above = cover->DrawnBy();
        // Parts of the screen mean the same to both cameras because both fill it. Equal depth does
        // not count as above.
        if (!above || !above->IsActiveAndEnabled() || !IsOnWholeScreen(*above) || above->Depth() <= camera.Depth() ||
            above->Clear() == eClear::NOTHING)
            continue;
        const std::optional<Rect> place = cover->Hidden();
        // Areas are compared, not joined: two covers of 0.3 by 1 side by side give one of them,
        // the first in the list.
        if (place && (!largest || place->width * place->height > largest->width * largest->height))
            largest = place;
    }
    return largest;
}
}
