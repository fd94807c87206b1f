#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Button.h"
#include "ui/toolkit/PUIText.h"
#include "ui/toolkit/PlatformStyleMasks.h"
#include "ui/toolkit/Pressable.h"

namespace game
{
// A button with a label, whose colours follow the state of the button too.
class PUIButton : public Pressable<Button>
{
    ENGINE_CLASS(PUIButton, Pressable<Button>)

public:
    // None for one that shows only a picture.
    Ref<PUIText> GetText() const { return m_Text; }
    const sColourBlock& BackgroundColors() const { return Colours(); }
    void SetBackgroundColors(const sColourBlock& colours) { SetColours(colours); }
    const sColourBlock& ForegroundColors() const { return m_TextColors; }
    void SetForegroundColors(const sColourBlock& colours);
    // What a style may change here. It stays what it was when it was first asked for.
    PUIStyleResource::eStyleMask ActiveStyleMask();

protected:
    void ShowState(eSelectionState state, bool isInstant) override;

private:
    PUIStyleResource::eStyleMask m_DefaultStyleMask = PUIStyleResource::eStyleMask::NONE;
    PlatformStyleMaskDictionary m_PlatformSpecificStyleMasks;
    Ref<PUIText> m_Text;
    // One that isn't styled keeps its own colour.
    bool m_IsTextStyled = true;
    sColourBlock m_TextColors = PUIStyleResource::NO_COLOURS;

    std::optional<PUIStyleResource::eStyleMask> m_ActiveStyleMask;
};
}
