#include "game/builder/blueprints/BlueprintController.h"

namespace game
{
ENGINE_FIELDS(BlueprintController, m_WorldA_Ghost, m_WorldA_Ghost_Highlight, m_WorldB_Ghost, m_WorldB_Ghost_Highlight, m_LiquidGhost,
              m_LiquidGhostHighlight)
}
