// The layout that grows out of an open booklet, and the way into it.

#include "game/menu/booklets/Booklet.h"

#include "audio/PlaySound.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "engine/base/Random.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/blueprints/BlueprintController.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/menu/view/BombDeletionBehaviour.h"
#include "game/menu/view/MainMenuUIController.h"
#include "game/menu/view/MainMenuView.h"
#include "game/stunts/gears/GearSpawner.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/flow/SoftChange.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
Ref<SceneObject> Booklet::BuilderAnchor() const { return m_IsForTablet ? m_BuilderAnchorIpad : m_BuilderAnchorIphone; }

void Booklet::GenerateBuildMode()
{
    // A load that is still under way is stopped first, or two routines would work on m_BuilderMode
    // by turns.
    m_BuilderModeLoadingRoutine.Stop();
    m_BuilderModeLoadingRoutine = Start(LoadLayout());
}

void Booklet::DestroyLayout()
{
    ShowBook(true);
    // The member is emptied along with the destruction, so a second call only shows the book.
    if (m_BuilderMode)
        Destroy(std::exchange(m_BuilderMode, {})->Owner());
}

void Booklet::ShowBook(bool isShown)
{
    // The sides are hidden by their scale, 1 for shown and 0 for hidden, and are not switched off.
    for (const Ref<SceneObject>& side : {m_BookletFrontSide, m_BookletBackSide})
        side->SetLocalScale(Vector3{1, 1, 1} * float(isShown));
}

// Builds the layout afresh, waits a frame and lets it grow. m_BuilderModeLoaded stays false until
// OnLayoutShown, which also carries out a wish to play that came in the meantime.
Routine Booklet::LoadLayout()
{
    DestroyLayout();
    m_BuilderModeLoaded = false;
    m_BuilderMode = BuilderMode::GetEmptyBuilderMode();
    m_BuilderMode->Initialize(BlueprintId(), true, true);
    m_BuilderMode->LoadGrid(false, true, true);
    const Ref<SceneObject> layout = m_BuilderMode->Owner();
    layout->AttachKeepingLocal(BuilderAnchor());
    ResetLocalValues(layout);
    // The pages take its place.
    m_BuilderMode->ShowBoard(false);
    BlueprintController::Instance()->ShowOnPaper(true);
    // Shrunk before the wait, or it would stand there in full size for a frame before it grows.
    ScaleLayout(0);
    m_BuilderMode->GetGearSpawner()->StopAllGearTimer();
    co_yield NextFrame();

    ScaleUpLayout();
    ShowBomb();
}

Ref<BuilderMode> Booklet::PlayedLayout() const
{
    const std::string& id = ToolProvider::SelectedBuilderModeId();
    // The selected id only has to contain the id of this blueprint, so one with something added to
    // it counts too.
    return id.find(BlueprintId()) != std::string::npos ? ToolProvider::GetBuilderMode(id) : Ref<BuilderMode>();
}

// Its camera comes along: at first it looks as it did in the game.
bool Booklet::TakePlayedLayout()
{
    const Ref<BuilderMode> played = PlayedLayout();
    if (!played)
        return false;
    // This layout is loaded already, so nothing grows: the ratio and the loaded flag are set
    // directly, and UpdateScale isn't called. When another layout was played, the method has
    // returned false with nothing changed.
    m_BuilderMode = played;
    played->Owner()->AttachKeepingLocal(BuilderAnchor());
    ResetLocalValues(played->Owner());
    m_BuilderScaleRatio = 1;
    m_BuilderModeLoaded = true;
    played->ShowBoard(false);
    BlueprintController::Instance()->ShowOnPaper(true);
    return true;
}

void Booklet::ScaleLayout(float ratio)
{
    m_BuilderScaleRatio = ratio;
    if (m_BuilderMode)
        m_BuilderMode->UpdateScale(ratio);
}

// First twice as high, then as it stays.
void Booklet::ScaleUpLayout()
{
    // An earlier growth has to end, or two tweens would write the same ratio.
    m_ScaleTweener.Kill();
    PlaySound("QVBX_BP_PreviewAppear");
    const auto scaleTo = [this](float ratio, float seconds)
    { return Animate(this, [this] { return m_BuilderScaleRatio; }, [this](float value) { ScaleLayout(value); }, ratio, seconds); };
    Sequence growing;
    // From 0 up to 2 in 0.66 seconds, then down to 1 in 0.33, so OnLayoutShown comes after about
    // one second.
    growing.Append(scaleTo(2, 0.66f).Ease(eEase::IN_QUART)).Append(scaleTo(1, 0.33f)).OnComplete(this, &Booklet::OnLayoutShown);
    m_ScaleTweener = growing;
}

void Booklet::OnLayoutShown()
{
    m_BuilderModeLoaded = true;
    // The flag is taken down as it is read, so one press starts the game once.
    if (std::exchange(m_ReadyToPlay, false))
        GoToGame();
}

// The menu

void Booklet::ShowBomb()
{
    const Ref<MainMenuUIController> menu = ToolProvider::GetMainMenuUIController();
    // The bomb is for a layout that exists under this id. Once play is asked for it stays away,
    // because the panels have been hidden by then.
    if (!menu || !m_BuilderMode || m_ReadyToPlay || !GridLoader::DoesBuilderModeIdExist(BlueprintId(), true))
        return;
    menu->BombPanel()->Show();
    menu->GetBombDeletionBehaviour()->AssignBuilderMode(BlueprintId());
}

void Booklet::HideMenuPanels(bool layoutRelatedOnly) const
{
    if (const Ref<MainMenuUIController> menu = ToolProvider::GetMainMenuUIController())
        menu->HidePanels(layoutRelatedOnly, false);
}

void Booklet::OnPlayButtonFire()
{
    const std::string started = GameConstants::BLUEPRINT_STARTED_PARTIAL_KEY + BlueprintId();
    // Each blueprint has its own key, and the mark is written only the first time.
    if (!SaveManager::Instance()->Load(started, false))
        SaveManager::Instance()->Save(started, true);
    // Set before the branch, because OnLayoutShown goes on to the game only if it finds this flag.
    m_ReadyToPlay = true;
    HideMenuPanels(false);
    if (m_BuilderModeLoaded)
        OnLayoutShown();
    else
        Open(false);
}

void Booklet::GoToGame()
{
    const Ref<MainMenuView> menu =
        FlowManager::IsInstanceNull() ? Ref<MainMenuView>() : Cast<MainMenuView>(FlowManager::Instance()->CurrentView());
    // Checked before anything is touched: without the menu view or a layout, the hint timer runs
    // on and no change of screens begins.
    if (!menu || !m_BuilderMode)
        return;
    StopHintTimer();
    // On the way back, the change of screens fades.
    SoftChange::Begin();
    // The board was hidden while the layout lay on the pages. It has to be back, and the book
    // gone, before the transition takes the layout along.
    m_BuilderMode->ShowBoard(true);
    ShowBook(false);
    menu->TransitionToGameScene(false, m_BuilderMode);
}

// Hints

void Booklet::StartHintTimer(float seconds)
{
    m_OpenBookletHintTimer.m_IsHandlingPauseManager = true;
    m_OpenBookletHintTimer.m_OnDone = [this] { OnHintTimerDone(); };
    m_OpenBookletHintTimer.Start(seconds);
}

void Booklet::StopHintTimer()
{
    m_OpenBookletHintTimer.Stop();
    // The callback goes as well, so hints can only resume through StartHintTimer, which sets it
    // again.
    m_OpenBookletHintTimer.m_OnDone = {};
}

void Booklet::OnHintTimerDone()
{
    // The hint is put off while another voice is speaking, so the two don't overlap.
    if (VOController::IsPlaying())
        return m_OpenBookletHintTimer.Restart();
    const bool isBegun = GridLoader::DoesBuilderModeIdExist(BlueprintId(), true);
    // With a layout already begun, each of the two lines has about an even chance. Otherwise the
    // explanation is always played.
    VOController::PlayVoiceOver(isBegun && GlobalRandom().Float(0, 1) > 0.5f ? "BOMB_PROMPT_HINT" : "BLUEPRINT_BOOK_EXPLANATION_A");
    // Later hints follow at this fixed interval, whatever delay the first one had.
    m_OpenBookletHintTimer.Start(OPEN_BOOKLET_HINT_TIME);
}
}
