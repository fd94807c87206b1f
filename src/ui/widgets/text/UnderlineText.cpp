/*
 * Keeps a line under a text mesh by remembering the text it last drew for and drawing again once
 * the mesh shows another.
 */
#include "ui/widgets/text/UnderlineText.h"

#include "core/time/PauseManager.h"
#include "engine/render/LineRenderer.h"
#include "engine/text/TextMesh.h"

namespace game
{
ENGINE_FIELDS(UnderlineText, m_LineColor, m_SpaceBetweenLineAndText, m_LineWidth)

void UnderlineText::OnStart()
{
    m_Text = Get<TextMesh>();
    m_LineRenderer = Get<LineRenderer>();
    m_LineRenderer->SetSharedMaterial(Material::Make("Pembo Studios/Unlit Transparent"));
    m_LineRenderer->SetInWorld(false);
    DrawLine();
}

void UnderlineText::OnFrame()
{
    // A change during a pause is not lost: m_CurrentText stays old, so the first frame after it
    // draws.
    if (!PauseManager::IsPaused() && m_Text->Text() != m_CurrentText)
        DrawLine();
}

void UnderlineText::DrawLine()
{
    m_CurrentText = m_Text->Text();
    m_LineRenderer->SharedMaterial()->SetColour(m_LineColor);
    m_LineRenderer->SetWidth(m_LineWidth, m_LineWidth);
    // The bounds are in world space, but the renderer was told in OnStart to take local points.
    const Bounds bounds = m_Text->WorldBounds();
    const float height = bounds.m_Min.y - m_SpaceBetweenLineAndText;
    m_LineRenderer->SetPoints(
        {Owner()->ToLocal({bounds.m_Min.x, height, bounds.m_Min.z}), Owner()->ToLocal({bounds.m_Max.x, height, bounds.m_Max.z})});
}
}
