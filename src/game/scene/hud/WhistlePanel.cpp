/*
 * Brings in the whistle's panel, its touch handling and a pull hint together, and takes them away
 * together. A cord that reaches the bottom while ready stops the hint through the callback set
 * here.
 */
#include "game/scene/hud/WhistlePanel.h"

#include "game/builder/hints/BaseHint.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/scene/hud/Whistle.h"
#include "persistence/saving/SaveManager.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(WhistlePanel, m_Panel, m_Whistle, m_PullHint)

void WhistlePanel::Activate()
{
    m_Panel->Show();
    m_Whistle->ActivateWhistle(true);
    m_Whistle->m_OnTargetReached = Bind(m_PullHint, &BaseHint::StopHint);
    // The tutorial has its own hints.
    const Ref<SaveManager> saved = SaveManager::Instance();
    // The key is written at the first blow, so the hint no longer starts after that.
    if (GenericFunctions::IsTutorialOver() && !saved->Load(Whistle::WHISTLE_ACTIVATED_KEY, false))
        m_PullHint->StartHint();
}

void WhistlePanel::Deactivate()
{
    m_Panel->Hide();
    m_Whistle->DeactivateWhistle();
    m_PullHint->StopHint();
}
}
