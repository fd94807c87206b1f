#include "game/builder/set/RoomEnvironmentHandler.h"

#include "game/builder/effects/ColorRampBlendHandler.h"
#include "ui/widgets/lists/ScrollerTextureOffsetter.h"

namespace game
{
ENGINE_FIELDS(RoomEnvironmentHandler, m_ScrollerTextureOffsetter, m_RoomDecorationContainer, m_WallLight)
}
