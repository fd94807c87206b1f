/*
 * Offers a way out of the tutorial when the save has GAME_WAS_RESET and the tutorial is not over;
 * otherwise the button is not even observed. A press raises m_OnPressed but leaves the panel up,
 * which is hidden by Close.
 */
#include "game/scene/hud/SkipFtuxPanel.h"

#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "persistence/saving/SaveManager.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(SkipFtuxPanel, m_Panel, m_Button)

void SkipFtuxPanel::Initialize()
{
    const Ref<SaveManager> saved = SaveManager::Instance();
    if (!saved->Load(GameConstants::GAME_WAS_RESET, false) || GenericFunctions::IsTutorialOver())
        return;
    m_Button->RegisterObserver(this);
    m_Panel->Show();
}

void SkipFtuxPanel::Close() { m_Panel->Hide(); }

void SkipFtuxPanel::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    if (m_Button->IsFired(subject, arguments))
        m_OnPressed.Raise();
}
}
