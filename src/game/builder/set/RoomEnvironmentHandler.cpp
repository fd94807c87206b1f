/*
 * Keeps one table at a time: the first stays until it is taken out with the flag. A table becomes
 * a child of the room without moving in the world, and taking it out empties the slot but doesn't
 * detach it.
 */
#include "game/builder/set/RoomEnvironmentHandler.h"

#include "game/builder/effects/ColorRampBlendHandler.h"
#include "ui/widgets/lists/ScrollerTextureOffsetter.h"

namespace game
{
ENGINE_FIELDS(RoomEnvironmentHandler, m_ScrollerTextureOffsetter, m_RoomDecorationContainer, m_Title, m_WallLight)

void RoomEnvironmentHandler::SetTableTransform(Ref<SceneObject> newTable)
{
    if (m_TableTransform)
        return;
    m_TableTransform = newTable;
    newTable->AttachKeepingWorld(Owner());
}

Ref<SceneObject> RoomEnvironmentHandler::GetTableTransform(bool deReferenceAfterwards)
{
    return deReferenceAfterwards ? std::exchange(m_TableTransform, {}) : m_TableTransform;
}
}
