/*
 * Registers the five references with the engine; no code here assigns them, and the getters only
 * read them.
 */
#include "game/builder/tray/BuilderTrayData.h"

#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(BuilderTrayData, m_TrayController, m_TrayTabsController, m_TrashBinSprite, m_TrashBinTopLeftAnchor,
              m_TrashBinBottomRightAnchor)
}
