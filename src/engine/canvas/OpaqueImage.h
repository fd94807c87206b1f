#pragma once

#include "engine/render/PictureCover.h"

namespace engine
{
// Beside an image through whose middle nothing is seen, on a canvas that has its own camera.
class OpaqueImage : public PictureCover
{
    ENGINE_CLASS(OpaqueImage, PictureCover)

protected:
    std::optional<Rect> Hidden() const override;
    Ref<Camera> DrawnBy() const override;

private:
    // How wide its edge is, where something may be seen.
    float m_Edge = 0;
};
}
