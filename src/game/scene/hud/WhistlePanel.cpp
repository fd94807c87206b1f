#include "game/scene/hud/WhistlePanel.h"

#include "game/scene/hud/Whistle.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(WhistlePanel, m_Panel, m_Whistle)

void WhistlePanel::Activate()
{
    m_Panel->Show();
    m_Whistle->ActivateWhistle(true);
}

void WhistlePanel::Deactivate()
{
    m_Panel->Hide();
    m_Whistle->DeactivateWhistle();
}
}
