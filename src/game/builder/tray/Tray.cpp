/*
 * Fills one scrolling row with things of one kind and slides the panel in and out. A change of
 * content is a chain: AssignTrayId records the new kind, RefreshTray subscribes a handler to
 * PanelAnimationComplete and sends the panel away, and that handler has the row filled and brought
 * back, then unsubscribes once it is shown. m_WaitTimer holds the pauses of the chain and
 * m_IsClosed breaks it off. In between, m_TrayId is already ahead of m_FilledTrayId, which tells
 * what really lies in the row.
 */
#include "game/builder/tray/Tray.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/FixedMap.h"
#include "core/notifications/Notification.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/BuilderTrayItemManager.h"
#include "game/builder/tray/TrayState.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/trains/driving/TrainController.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollDataItem.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(Tray, m_ScrollItemController, m_ItemManager, m_BackgroundSprite, m_BackgroundSpriteBottom)

namespace
{
// Seconds that a tray stays when its own content changes, and that it is away.
constexpr float LINGER = 0.85f, ABSENCE = 0.25f;

// The colours of the tray.
constexpr auto TRAY_BACKGROUND_DICTIONARY = MakeFixedMap<eGridObjectType, const char*>({
    {eGridObjectType::TRAIN, "TrainTray"},
    {eGridObjectType::TRACK, "TrackTray"},
    {eGridObjectType::STUNT, "StuffTray"},
    {eGridObjectType::TOY, "HouseTray"},
    {eGridObjectType::TERRAIN, "WeatherTray"},
});

// Each kind introduces itself; but not right after the tutorial, which has done so.
void Introduce(eGridObjectType tray)
{
    if (GenericFunctions::IsTutorialOver() && !*Global::FTUXData::FTUX_FINISHED_THIS_GAME_SESSION)
        VOController::PlayTrayVO(tray);
}
}

void Tray::OnCreate()
{
    Super::OnCreate();
    m_HideOnStart = true;
    m_WaitTimer.m_IsHandlingPauseManager = true;
    PanelAnimationComplete.Add(this, &Tray::OnPanelAnimationDone);
}

void Tray::OnDestroy()
{
    // Initialize registered with the mode that was current then, which need not be the current one
    // now.
    ToolProvider::UnRegisterObserverFromAllBuilderModes(this);
    Super::OnDestroy();
}

void Tray::Initialize(eGridObjectType trayId, Ref<PemboSpriteAtlasData> atlasData, bool refreshImmediately, bool hideAtStart)
{
    // It hides before it comes in.
    Initialize();
    if (const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode())
        builderMode->GetTrainController()->RegisterObserver(this);
    AssignTrayId(trayId, atlasData, refreshImmediately);
    if (hideAtStart)
        CloseTray();
    else
        OpenTray();
}

// What lies in it

void Tray::AssignTrayId(eGridObjectType trayId, Ref<PemboSpriteAtlasData> atlasData, bool refreshImmediately)
{
    // This reads the row, so it has to come before Fill puts other things there.
    SaveTraySnappedItemIndex();
    // With TRACK in place and TRAIN assigned, m_LastTrayId becomes TRACK, whose ghosts HideTray
    // then takes away. Assigning the same kind again makes both equal.
    m_LastTrayId = std::exchange(m_TrayId, trayId);
    m_AtlasData = atlasData;
    m_ItemManager->SetGridObjectPath(Global::TrayItemData::TRAY_ITEM_PATHS.at(trayId).TemplateFolderPath());
    if (refreshImmediately)
        Fill();
}

void Tray::SaveTraySnappedItemIndex()
{
    // The item is filed under the kind that fills the row, not under m_TrayId: after two quick
    // changes the row can still hold the first kind, and its item would be remembered for the
    // second. An empty row, an index outside it or a null entry leaves the old memory as it was.
    const Ref<ScrollData> data = m_ScrollItemController->GetScrollData();
    const int index = m_ScrollItemController->CurrentDataItemIndex();
    if (m_FilledTrayId != eGridObjectType::NONE && data && index >= 0 && index < data->Count() && data->ComponentList()[index])
        m_SnapItems[m_FilledTrayId] = data->ComponentList()[index]->ItemId();
}

// A row that is seen as a whole keeps its order, and a blueprint leads to what it still needs.
void Tray::SnapToLastItem()
{
    const std::string last = GetValue(m_SnapItems, m_TrayId);
    const auto item = Cast<BuilderScrollDataItem>(m_ScrollItemController->GetScrollData()->GetScrollDataItemItemByItemId(last));
    if (item && !item->IsDisabled() && m_ScrollItemController->IsScrollable())
        m_ScrollItemController->SnapToItem(last);
}

void Tray::RefreshTrayIcons()
{
    m_ScrollItemController->PopulateScrollData(m_AtlasData);
    // Set only here, together with the row itself, so that the two cannot drift apart.
    m_FilledTrayId = m_TrayId;
}

void Tray::Fill()
{
    RefreshTrayIcons();
    UpdateBackgroundSprite();
}

void Tray::UpdateBackgroundSprite()
{
    const std::string name = TRAY_BACKGROUND_DICTIONARY.at(m_TrayId);
    m_BackgroundSprite->SwitchSprite(name);
    if (m_BackgroundSpriteBottom)
        m_BackgroundSpriteBottom->SwitchSprite(name);
}

std::string Tray::SelectedItem() const
{
    const Ref<ScrollDataItem> selected = m_ScrollItemController->GetSelectedComponent();
    return selected ? selected->ItemId() : "";
}

// In and out

void Tray::Show(bool playSFX, bool canPause, bool useUnscaledTime)
{
    // Also below a question that has come meanwhile: nobody would call it again.
    const bool isPlaying = !FlowManager::IsInstanceNull() && FlowManager::Instance()->IsViewOnTheStack(GameConstants::GAME_SCENE_KEY);
    // A refused call changes nothing, not even the drag flag, so after a Hide nothing can be
    // pulled out until a call gets through.
    if (!isPlaying || PlayState::Now().m_Mode != eGameMode::BUILD_MODE || TrayState::Now().m_IsGarbageActive)
        return;
    TrayState::Now().m_CanDragOutBuilderItem = true;
    Super::Show(playSFX, canPause, useUnscaledTime);
}

void Tray::Hide(float duration, bool playSFX, bool canPause, bool useUnscaledTime)
{
    // The hint's routine ends by sliding the panel in; left running, it would bring the tray back
    // after this.
    m_ScrollHint.Stop();
    TrayState::Now().m_CanDragOutBuilderItem = false;
    Super::Hide(duration, playSFX, canPause, useUnscaledTime);
}

void Tray::Slide(bool isIn)
{
    if (isIn)
        Show(true, true, false);
    else
        Hide(true, true, false);
}

void Tray::OpenTray()
{
    m_IsClosed = false;
    // It would go again.
    m_WaitTimer.Stop();
    // A hint still under way from an earlier opening would scroll the newly filled row and slide
    // the panel in a second time.
    m_ScrollHint.Stop();
    // The hint's target, the snap and the selected item below are all read from the row, so it is
    // filled before them.
    Fill();
    if (IsScrollHintDue())
        m_ScrollHint = StartStoppableRoutine(this, OpenTrayWithScrollHint());
    else
    {
        Slide(true);
        m_ScrollItemController->StartHintTimer();
        SnapToLastItem();
    }
    if (const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode())
        builderMode->ShowGhostObject(SelectedItem(), m_TrayId);
}

void Tray::CloseTray()
{
    // It also goes for a drive, for the bin and for the show, and comes back after them.
    if (!IsHidden())
        SaveTraySnappedItemIndex();
    // In the middle of a change, too.
    m_IsClosed = true;
    // The timer may hold the second half of a refresh in place, which slides the panel in again.
    // The refresh handler stays subscribed, but gives way to m_IsClosed until OpenTray or
    // RefreshTray clears it.
    m_WaitTimer.Stop();
    Slide(false);
    HideGhosts(m_TrayId);
    m_ScrollItemController->StopHint(false);
}

void Tray::HideTray()
{
    Slide(false);
    // AssignTrayId has already moved m_TrayId on to the kind that is to come; the ghosts on the
    // board still belong to the one before.
    HideGhosts(m_LastTrayId);
}

void Tray::HideGhosts(eGridObjectType trayId) const
{
    if (const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode())
    {
        builderMode->HighlightGhostObjects(BuilderMode::HIDE_ME, trayId);
        builderMode->HideVisibleGhostObjects(trayId);
    }
}

// Not with the grounds: the brush would change in the middle of the first stroke.
bool Tray::IsScrollHintDue() const
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // Asked twice for one hint: OpenTray winds the row ahead when it is due, and
    // OnPanelAnimationDone glides it back. The played flag is therefore set only at the second
    // time; set at the opening, it would cancel the way back.
    return m_TrayId != eGridObjectType::TERRAIN && !(*Global::HintData::HAS_SCROLL_HINT_PLAYED_ON_TRAY)[m_TrayId] && builderMode &&
           !builderMode->IsBlueprint() && ToolProvider::GetBuilderModeFtuxController() && !IsTutorialStepActive();
}

Routine Tray::OpenTrayWithScrollHint()
{
    constexpr float VELOCITY = 2500, WAIT = 0.5f;
    // Winds the row ahead before the panel comes in. Ten trains give entry min(7, 9) = 7, three
    // pieces of track give min(4, 2) = 2, and a row of one or none is not scrolled.
    const int count = m_ScrollItemController->GetScrollData()->Count();
    if (count > 1)
        m_ScrollItemController->ScrollTo(VELOCITY, std::min(m_TrayId == eGridObjectType::TRAIN ? 7 : 4, count - 1), true, false);
    co_yield Seconds(WAIT);
    // However far it has come, the scroll is cut after half a second and the row settles on an
    // entry before the panel slides in.
    m_ScrollItemController->StopScroll();
    m_ScrollItemController->ScrollToNearest();
    Slide(true);
    m_ScrollItemController->StartHintTimer();
}

void Tray::OnPanelAnimationDone(bool isHidden)
{
    constexpr float VELOCITY = 500;
    if (isHidden || !IsScrollHintDue())
        return;
    // The visible half of the hint: at a fifth of the first speed the row glides back, to entry 2
    // with the trains and to entry 0 otherwise.
    m_ScrollItemController->ScrollTo(VELOCITY, m_TrayId == eGridObjectType::TRAIN ? 2 : 0, true, false);
    (*Global::HintData::HAS_SCROLL_HINT_PLAYED_ON_TRAY)[m_TrayId] = true;
}

// Away and back

void Tray::RefreshTray(bool refreshSelf)
{
    m_ScrollItemController->StopHint(false);
    // The latest wish counts.
    m_IsClosed = false;
    // Both are taken off before one is added. A handler left from an earlier call would act on the
    // same animation beside the new one, filling or opening the tray twice.
    PanelAnimationComplete.Remove(this, &Tray::OnTrayClosedRefresh);
    PanelAnimationComplete.Remove(this, &Tray::OnTrayClosedRefreshSelf);
    m_WaitTimer.Stop();
    const auto refresh = refreshSelf ? &Tray::OnTrayClosedRefreshSelf : &Tray::OnTrayClosedRefresh;
    PanelAnimationComplete.Add(this, refresh);
    // With the panel away already there is no slide out to wait for, so the handler is called by
    // hand as if one had just ended.
    if (IsHidden())
        return (this->*refresh)(true);
    if (!refreshSelf)
        return HideTray();
    m_WaitTimer.m_OnDone = [this] { HideTray(); };
    m_WaitTimer.Start(LINGER);
}

// Runs twice in a change. Hidden, it opens the tray, which also fills it; shown, it takes itself
// off and reports. If the tray was closed meanwhile it does nothing but stays subscribed, so the
// report follows at the next opening.
void Tray::OnTrayClosedRefresh(bool isHidden)
{
    if (isHidden && m_IsClosed)
        return;
    if (isHidden)
        return OpenTray();
    // Taken off before the event is raised: a listener that asks for another refresh subscribes
    // this handler again, and a later removal would undo that.
    PanelAnimationComplete.Remove(this, &Tray::OnTrayClosedRefresh);
    m_OnTrayRefreshed.Raise();
    ShowGhostsOfSelectedItem();
    Introduce(m_TrayId);
}

void Tray::OnTrayClosedRefreshSelf(bool isHidden)
{
    // It may also have been coming still, and go only after a while.
    if (isHidden ? m_IsClosed : m_WaitTimer.IsStarted())
        return;
    if (isHidden)
    {
        // The row is filled out of sight, then the panel stays away another 0.25 seconds. One
        // timer serves this pause and the 0.85 seconds before the slide out, so a single Stop
        // breaks off either.
        Fill();
        m_WaitTimer.m_OnDone = [this] { Slide(true); };
        return m_WaitTimer.Start(ABSENCE);
    }
    PanelAnimationComplete.Remove(this, &Tray::OnTrayClosedRefreshSelf);
    m_OnTrayRefreshed.Raise();
    ShowGhostsOfSelectedItem();
    // A voice that is already speaking is not interrupted here, while a change to another kind
    // introduces itself regardless.
    if (!VOController::IsPlaying())
        Introduce(m_TrayId);
}

void Tray::ShowGhostsOfSelectedItem() const
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!builderMode)
        return;
    const std::string selected = SelectedItem();
    builderMode->ShowGhostObject(selected, m_TrayId);
    if (m_TrayId == eGridObjectType::TERRAIN)
        builderMode->HighlightGhostObjects(selected, m_TrayId);
}

// Engines come and go

void Tray::OnNotify(Ref<ISubject>, const Value& arguments)
{
    const auto news = arguments.Get<sNotification>();
    if (!news)
        return;
    // Both messages carry the list of engines as their first argument; without it an empty list is
    // passed on.
    if (news->Key == TrainController::TRAINS_ON_GRID_UPDATED_KEY || news->Key == TrainController::TRAINS_ON_TRACK_UPDATED_KEY)
        m_ScrollItemController->UpdateTrainIconAvailabilities(news->Get<std::vector<eEngineId>>(0).value_or(std::vector<eEngineId>()));
    else if (news->Key == TrainController::TRAIN_REMOVED && GenericFunctions::IsTutorialOver())
        m_ScrollItemController->UpdateReturnToTray(news->Get<std::string>(0).value_or(""));
}
}
