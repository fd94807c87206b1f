#pragma once

#include "engine/canvas/Graphic.h"

namespace engine
{
// Shows what is below it only within its rectangle.
class RectMask : public CanvasBehaviour
{
    ENGINE_CLASS(RectMask, CanvasBehaviour)
};

// Shows what is below it only where the graphic on the same object is, and as clearly.
class Mask : public CanvasBehaviour
{
    ENGINE_CLASS(Mask, CanvasBehaviour)

public:
    bool ShowsGraphic() const { return m_ShowsGraphic; }
    void SetShowsGraphic(bool shows) { m_ShowsGraphic = shows; }

    // For the canvas: how pictures and texts are drawn through a texture.
    Ref<Material> MaterialFor(bool isText, Ref<Texture> texture);

protected:
    void OnDestroy() override;

private:
    bool m_ShowsGraphic = true;

    Held<Material> m_Materials[2];
};
}
