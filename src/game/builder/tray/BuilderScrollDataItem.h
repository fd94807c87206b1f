#pragma once

#include "ui/widgets/lists/ScrollDataItem.h"

namespace game
{
class PemboSprite;

// One thing in the tray.
class BuilderScrollDataItem : public ScrollDataItem
{
    ENGINE_CLASS(BuilderScrollDataItem, ScrollDataItem)

public:
    Ref<PemboSprite> IconSprite() const { return m_IconSprite; }
    // Rays behind what was not tried yet.
    void TryDisplayNewItemEffect([[maybe_unused]] bool stopEffect) {}

private:
    Ref<PemboSprite> m_IconSprite;
};
}
