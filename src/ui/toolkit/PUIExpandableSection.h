#pragma once

#include "ui/toolkit/IPUIStylable.h"
#include "ui/toolkit/PUIExpandableLayoutElement.h"
#include "ui/toolkit/PUIToggleButton.h"
#include "ui/toolkit/SpriteSwapper.h"

namespace game
{
// Colours pictures like the ground of the screen.
class PUIExpandableSectionOverlay : public Component, public IPUIStylable
{
    ENGINE_CLASS(PUIExpandableSectionOverlay, Component)

public:
    void SetStyle(Ref<PUIStyleResource> style) override;
    Colour GetColor() const { return m_Color; }
    void SetColor(Colour color);

private:
    std::vector<Ref<Image>> m_Images;
    Ref<PUIStyleResource> m_Style;
    Colour m_Color;
};

// A header that opens and closes the block below it. Any part may be missing.
class PUIExpandableSection : public Component
{
    ENGINE_CLASS(PUIExpandableSection, Component)

protected:
    void OnEnable() override;
    void OnDisable() override;

    Ref<PUIExpandableLayoutElement> m_Expandable;
    Ref<PUIExpandableSectionOverlay> m_ContentOverlay;
    Ref<PUIToggleButton> m_Toggle;
    // The header's arrow.
    Ref<SpriteSwapper> m_StateIndicator;

private:
    void OnToggleValueChanged(bool isOn);
};
}
