#include "game/builder/tray/BuilderScrollDataItem.h"

#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(BuilderScrollDataItem, m_IconSprite)
}
