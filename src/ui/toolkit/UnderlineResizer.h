#pragma once

#include "engine/render/LineRenderer.h"
#include "ui/toolkit/PUIText.h"

namespace game
{
// Draws a line under a text, a little longer than that.
class UnderlineResizer : public CanvasBehaviour
{
    ENGINE_CLASS(UnderlineResizer, CanvasBehaviour)

public:
    void Resize();

protected:
    void OnRectChanged() override { Resize(); }

private:
    float GetWidth() const;

    Ref<PUIText> m_Text;
    Ref<LineRenderer> m_UnderlineRenderer;
};
}
