/*
 * Hands out the sizes that were set for one axis just as they are, so a -1 still says nothing
 * about that size.
 */
#include "engine/canvas/LayoutElement.h"

namespace engine
{
ENGINE_FIELDS(LayoutElement, m_IsIgnored, m_MinWidth, m_MinHeight, m_PreferredWidth, m_PreferredHeight, m_FlexibleWidth, m_FlexibleHeight,
              m_LayoutPriority)

sLayoutSizes LayoutElement::LayoutSizes(eAxis axis) const
{
    return axis == eAxis::HORIZONTAL ? sLayoutSizes{m_MinWidth, m_PreferredWidth, m_FlexibleWidth}
                                     : sLayoutSizes{m_MinHeight, m_PreferredHeight, m_FlexibleHeight};
}
}
