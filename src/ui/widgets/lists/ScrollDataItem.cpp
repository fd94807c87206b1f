/*
 * Remembers the highlight even for an entry without a marker object, so ItemIsHighlighted answers
 * the same with or without one.
 */
#include "ui/widgets/lists/ScrollDataItem.h"

#include "audio/AudioClips.h"
#include "engine/physics/Collider.h"

namespace game
{
ENGINE_FIELDS(ScrollDataItem, m_ToBeDisplayed, m_ItemCollider, m_SFXTouchBegin, m_SFXTouchEnded, m_SFXTap, m_Alignment, m_AlignmentPadding,
              m_ItemId, m_HighlightItem, m_ShowInTray)

void ScrollDataItem::HighlightItem(bool enable)
{
    m_ItemIsHighlighted = enable;
    if (m_HighlightItem)
        m_HighlightItem->SetActive(enable);
}
}
