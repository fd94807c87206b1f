#include "game/builder/tray/BuilderTrayLayoutHandler.h"

#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/BuilderTrayData.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(BuilderTrayLayoutHandler)

// An empty one, until there are layouts.
Ref<BuilderTrayData> BuilderTrayLayoutHandler::LoadBuilderTray()
{
    if (m_BuilderTrayData)
        return m_BuilderTrayData;
    const Ref<SceneObject> tray = World::Current().Create("Tray", Owner());
    m_BuilderTrayData = tray->AddComponent<BuilderTrayData>();
    m_BuilderTrayData->m_TrayController = tray->AddComponent<TrayController>();
    tray->AddComponent<BuilderScrollItemController>();
    m_BuilderTrayData->m_TrayTabsController = tray->AddComponent<TrayTabsController>();
    m_BuilderTrayData->m_TrashBinSprite = World::Current().Create("Bin", tray)->AddComponent<PemboSprite>();
    m_BuilderTrayData->m_TrashBinTopLeftAnchor = m_BuilderTrayData->m_TrashBinBottomRightAnchor = tray;
    return m_BuilderTrayData;
}
}
