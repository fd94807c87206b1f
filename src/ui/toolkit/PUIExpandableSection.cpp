/*
 * Links a header's toggle to the block it opens, and colours overlay pictures with a style's
 * background. The section listens to its toggle while enabled; a change first steps the arrow,
 * then opens or closes the block.
 */
#include "ui/toolkit/PUIExpandableSection.h"

namespace game
{
ENGINE_FIELDS(PUIExpandableSectionOverlay, m_Images, m_Style, m_Color)
ENGINE_FIELDS(PUIExpandableSection, m_Expandable, m_ContentOverlay, m_Toggle, m_StateIndicator)

void PUIExpandableSectionOverlay::SetStyle(Ref<PUIStyleResource> style)
{
    if (!style)
        return;
    m_Style = style;
    // The colour is copied, so a later change within the style needs another SetStyle to show.
    SetColor(style->BackgroundColor());
}

void PUIExpandableSectionOverlay::SetColor(Colour color)
{
    m_Color = color;
    for (const Ref<Image>& image : m_Images)
        if (image)
            image->SetColour(color);
}

void PUIExpandableSection::OnEnable()
{
    if (m_Toggle)
        m_Toggle->ValueChanged.AddOnce(this, &PUIExpandableSection::OnToggleValueChanged);
}

void PUIExpandableSection::OnDisable()
{
    if (m_Toggle)
        m_Toggle->ValueChanged.Remove(this, &PUIExpandableSection::OnToggleValueChanged);
}

void PUIExpandableSection::OnToggleValueChanged(bool isOn)
{
    // Next isn't told isOn, so arrow and toggle must start out matching.
    if (m_StateIndicator)
        m_StateIndicator->Next();
    if (!m_Expandable)
        return;
    if (isOn)
        m_Expandable->Open();
    else
        m_Expandable->Close();
}
}
