#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"

namespace engine
{
class LineRenderer;
class TextMesh;
}

namespace game
{
// Draws a line below the 3D text beside it, as long as that is.
class UnderlineText : public Component
{
    ENGINE_CLASS(UnderlineText, Component)

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void DrawLine();

    Colour m_LineColor;
    float m_SpaceBetweenLineAndText = 0;
    float m_LineWidth = 1;

    Ref<TextMesh> m_Text;
    Ref<LineRenderer> m_LineRenderer;
    std::string m_CurrentText;
};
}
