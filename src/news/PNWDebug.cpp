#include "news/PNWDebug.h"

#include "ads/debugging/AdvertisementConsole.h"

namespace game
{
ENGINE_FIELDS(PNWDebug, m_DebugMenu, m_ToggleAdvertisementHelperConsole)

void PNWDebug::OnCreate()
{
    m_DebugMenu->SetActive(false);
    m_ToggleAdvertisementHelperConsole->Clicked.Add(Ref<Object>(this), [] { AdvertisementConsole::SetToggleButtonVisibility(true); });
}
}
