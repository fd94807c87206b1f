/*
 * Instantiates the layout for the device's tray mode on the first request, hands out that same
 * instance afterwards, and destroys it together with this component.
 */
#include "game/builder/tray/BuilderTrayLayoutHandler.h"

#include "game/builder/tray/BuilderTrayData.h"
#include "game/catalogue/Global.h"

namespace game
{
ENGINE_FIELDS(BuilderTrayLayoutHandler)

Ref<BuilderTrayData> BuilderTrayLayoutHandler::LoadBuilderTray()
{
    if (!m_BuilderTrayData)
    {
        const char* const path = Global::TrayItemData::BUILDER_TRAY_LAYOUT_LOCATIONS.at(Global::Device::BuilderTrayLayoutMode());
        m_BuilderTrayData = Instantiate(Load<BuilderTrayData>(path), Owner());
        m_BuilderTrayData->Owner()->SetLocalPosition({});
    }
    return m_BuilderTrayData;
}

void BuilderTrayLayoutHandler::OnDestroy()
{
    // Empty if no tray was ever requested.
    if (m_BuilderTrayData)
        Destroy(std::exchange(m_BuilderTrayData, {})->Owner());
}
}
