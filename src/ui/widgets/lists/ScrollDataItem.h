#pragma once

#include "engine/Engine.h"

namespace engine
{
class AudioClip;
class Collider;
}

namespace game
{
// One entry of a scroll list. Its picture hangs below it, and moves into a slot of the list while it is in sight.
class ScrollDataItem : public Component
{
    ENGINE_CLASS(ScrollDataItem, Component)

public:
    // Where it sits across the list.
    enum class eAlignment
    {
        CENTER,
        LEFT_OR_BOTTOM,
        RIGHT_OR_TOP,
    };

    // Unique within its list.
    virtual const std::string& ItemId() const { return m_ItemId; }
    virtual void SetItemId(const std::string& itemId) { m_ItemId = itemId; }

    // Shows its marker.
    virtual void HighlightItem(bool enable);
    bool ItemIsHighlighted() const { return m_ItemIsHighlighted; }

    Ref<SceneObject> m_ToBeDisplayed;
    // Gives its size. Without one, that of the picture counts.
    Ref<Collider> m_ItemCollider;
    // When it is pulled out of the list, when that ends, and when it is tapped.
    Ref<AudioClip> m_SFXTouchBegin, m_SFXTouchEnded, m_SFXTap;
    eAlignment m_Alignment = eAlignment::CENTER;
    // From the line of the list to the edge that lies on it.
    float m_AlignmentPadding = 0;
    // A hidden one keeps its place in the order, but takes no room.
    bool m_ShowInTray = true;

protected:
    std::string m_ItemId;
    Ref<SceneObject> m_HighlightItem;

private:
    bool m_ItemIsHighlighted = false;
};
}
