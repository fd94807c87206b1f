#pragma once

#include "engine/canvas/Toggle.h"
#include "ui/toolkit/IPUIStylable.h"
#include "ui/toolkit/PlatformStyleMasks.h"
#include "ui/toolkit/Pressable.h"

namespace game
{
// Is on or off, and tells of fingers and keys as a button does.
class PUIToggle : public Pressable<Toggle>, public IPUIStylable
{
    ENGINE_CLASS(PUIToggle, Pressable<Toggle>)

public:
    void SetStyle(Ref<PUIStyleResource> style) override;

protected:
    void OnCreate() override;

    bool ShouldStyleBackground() const { return PUIStyleResource::ShouldStyleBackground(m_ActiveStyleMask); }
    bool ShouldStyleText() const { return PUIStyleResource::ShouldStyleText(m_ActiveStyleMask); }

private:
    // Until the screen has given it its own.
    Ref<PUIStyleResource> m_Style;
    PUIStyleResource::eStyleMask m_DefaultStyleMask = PUIStyleResource::eStyleMask::DEFAULT;
    PlatformStyleMaskDictionary m_PlatformSpecificStyleMasks;

    PUIStyleResource::eStyleMask m_ActiveStyleMask = PUIStyleResource::eStyleMask::DEFAULT;
};
}
