#include "game/scene/tutorial/SkipFtuxPanel.h"

#include "core/extensions/EnumExtensions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/tutorial/BaseTrackDragFtuxBehaviour.h"
#include "game/scene/tutorial/BuilderModeFtuxController.h"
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
        SkipTutorial();
}

// What the tutorial would have given.
void SkipFtuxPanel::GiveRewardEngine()
{
    const Ref<SaveManager> saved = SaveManager::Instance();
    if (!saved->Load(GameConstants::FTUX_UNLOCKED_SKIN_Key, "").empty())
        return;
    const std::string skin = EnumToAssetName(NameOf(eEngineId::CHUFFO_SPOOKY));
    GenericFunctions::SaveUnlockedItem(skin);
    *Global::FTUXData::m_UnlockedTrainName = skin;
    saved->Save(GameConstants::FTUX_UNLOCKED_SKIN_Key, skin);
}

void SkipFtuxPanel::SkipTutorial()
{
    const Ref<BuilderModeFtuxController> tutorial = ToolProvider::GetBuilderModeFtuxController();
    // Two fingers can press it in one frame.
    if (!tutorial || !tutorial->FtuxActivated())
        return;
    GiveRewardEngine();
    const Ref<BaseBuilderModeFtuxBehaviour> step = tutorial->CurrentFtuxBehaviour();
    if (const Ref<BaseTrackDragFtuxBehaviour> tracks = Cast<BaseTrackDragFtuxBehaviour>(step))
        tracks->DestroyAllFtuxGhostTracks();
    ToolProvider::GetCurrentBuilderMode()->SetHasBuilderModeChanged(true);
    VOController::StopAllVoiceOvers();
    step->ForceEndBehaviour();
    tutorial->CompleteFtux();
    ToolProvider::GetGameUIController()->HideAllPanels();
    m_Button->UnregisterObserver(this);
}
}
