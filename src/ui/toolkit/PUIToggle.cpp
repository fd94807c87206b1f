/*
 * Keeps the toggle's style and, whenever one is set, looks up anew what that style may change.
 */
#include "ui/toolkit/PUIToggle.h"

namespace game
{
ENGINE_FIELDS(PUIToggle, m_Style, m_DefaultStyleMask, m_PlatformSpecificStyleMasks)

void PUIToggle::OnCreate()
{
    Super::OnCreate();
    SetStyle(m_Style);
}

void PUIToggle::SetStyle(Ref<PUIStyleResource> style)
{
    m_Style = style;
    m_ActiveStyleMask = m_PlatformSpecificStyleMasks.Find(m_DefaultStyleMask);
}
}
