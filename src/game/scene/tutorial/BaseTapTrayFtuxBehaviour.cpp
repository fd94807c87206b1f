/*
 * Brings one new tab and calls for it until it is tapped. Initialize closes the tray, locks the
 * tabs and after a short wait lets UnlockTray show the new one; from then on a timer repeats the
 * hint, at times with a voice. The tap comes back through OnNotify, which stops the hints and ends
 * the step half a second later. The track variant puts a falling gear and its line before the tab.
 */
#include "game/scene/tutorial/BaseTapTrayFtuxBehaviour.h"

#include "core/extensions/FixedMap.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/VOController.h"
#include "game/scene/hud/GameUIController.h"

namespace game
{
ENGINE_FIELDS(BaseTapTrayFtuxBehaviour)
ENGINE_FIELDS(TapTrackTrayFtuxBehaviour)
ENGINE_FIELDS(TapStuntsTrayFtuxBehaviour)
ENGINE_FIELDS(TapDecorationTrayFtuxBehaviour)
ENGINE_FIELDS(TapTerrainsTray)

namespace
{
using eTray = eGridObjectType;

// What is said when the tab comes, while it waits, and when it is tapped.
struct sLines
{
    // m_Open may be null, and the tap then cuts off no voice; the other two are spoken unchecked.
    const char *m_Appear, *m_Hint, *m_Open;
};
constexpr auto LINES = MakeFixedMap<eTray, sLines>({
    {eTray::TRACK, {"FTUX_GREENTAB_APPEARS", "FTUX_GREENTAB_HINT", "FTUX_GREENTAB_OPEN_A"}},
    {eTray::STUNT, {"FTUX_YELLOWTAB_APPEARS", "FTUX_YELLOWTAB_HINT", "FTUX_YELLOWTAB_OPEN_A"}},
    {eTray::TOY, {"FTUX_ORANGETAB_APPEARS", "FTUX_ORANGETAB_HINT", nullptr}},
    {eTray::TERRAIN, {"FTUX_REDTAB_APPEARS", "FTUX_REDTAB_HINT", "FTUX_REDTAB_OPEN_PAINT_SEQUENCE"}},
});
}

void BaseTapTrayFtuxBehaviour::Initialize()
{
    constexpr float INITIAL_WAIT_DURATION = 0.75f;
    const Ref<TrayTabsController> tabs = Hud()->GetTrayTabsController();
    tabs->RegisterObserver(this);
    Hud()->SetListeningToTrayTabs(ChangesTrayOnTap());
    Hud()->GetTrayController()->CloseTray();
    tabs->LockTabPanels(eTray::NONE);
    tabs->RefreshTabPanels();
    CallAfter(m_WaitTimer, INITIAL_WAIT_DURATION, [this] { UnlockTray(); });
}

void BaseTapTrayFtuxBehaviour::EndFtuxBehaviour()
{
    Hud()->GetTrayTabsController()->UnregisterObserver(this);
    // The next step may want it otherwise.
    Hud()->SetListeningToTrayTabs(true);
    Super::EndFtuxBehaviour();
}

void BaseTapTrayFtuxBehaviour::ShowOnlyNewTab() const
{
    // Unlocking comes after locking, or the new tab would be locked as well.
    const Ref<TrayTabsController> tabs = Hud()->GetTrayTabsController();
    tabs->LockTabPanels(eTray::NONE);
    tabs->UnlockTabPanel(TrayToUnlock());
    tabs->RefreshTabPanels();
}

void BaseTapTrayFtuxBehaviour::UnlockTray()
{
    const Ref<TrayTabsController> tabs = Hud()->GetTrayTabsController();
    ShowOnlyNewTab();
    tabs->OpenTabsPanel();
    tabs->PlayHint(TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(TrayToUnlock()));
    tabs->RemoveAllInteractableTabs();
    tabs->AddInteractableTabs(TrayToUnlock());
    // The first call has its voice.
    m_HintCounter = VO_HINT_THRESHOLD;
    CallAfter(m_TapHintWaitTimer, TAP_HINT_WAIT_DURATION, [this] { OnTapHintTimerDone(); });
    VOController::PlayVoiceOver(LINES.at(TrayToUnlock()).m_Appear);
    // Whoever went before may have switched it off.
    ActivateTouch();
}

void BaseTapTrayFtuxBehaviour::OnTapHintTimerDone()
{
    Hud()->GetTrayTabsController()->PlayHint(TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(TrayToUnlock()));
    // UnlockTray sets the count to 3, so the first call makes it 4 and speaks; from 0 it then
    // takes three more. With 5 seconds between calls, the voice is due at 5, 20 and 35 seconds.
    if (++m_HintCounter >= VO_HINT_THRESHOLD)
    {
        m_HintCounter = 0;
        // With another voice playing the line is dropped, not put off: the count is already back
        // at 0.
        if (!VOController::IsPlaying())
            VOController::PlayVoiceOver(LINES.at(TrayToUnlock()).m_Hint);
    }
    m_TapHintWaitTimer.Start(TAP_HINT_WAIT_DURATION);
}

void BaseTapTrayFtuxBehaviour::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    // The cast comes first, so the argument is read as a tray only for news from the tabs.
    if (Cast<TrayTabsController>(subject) && arguments.Get<eTray>() == TrayToUnlock())
        OnNewTrayTapped();
}

void BaseTapTrayFtuxBehaviour::OnNewTrayTapped()
{
    constexpr float POST_TRAY_TAPPED_WAIT_DURATION = 0.5f;
    Hud()->GetTrayTabsController()->StopHint();
    StopTimer(m_TapHintWaitTimer);
    ShowOnlyNewTab();
    // Touch isn't given back at the end of this step; the Initialize of a drag step or the next
    // UnlockTray does that.
    RestTouch();
    if (const char* const line = LINES.at(TrayToUnlock()).m_Open)
    {
        VOController::StopAllVoiceOvers();
        VOController::PlayVoiceOver(line);
    }
    CallAfter(m_WaitTimer, POST_TRAY_TAPPED_WAIT_DURATION, [this] { EndFtuxBehaviour(); });
}

// The first gear falls before there is track to it.

void TapTrackTrayFtuxBehaviour::Initialize()
{
    Super::Initialize();
    // Same timer and same delay, but a new callback: the gear takes the place of the tab, and
    // SpawnFirstGear calls UnlockTray later.
    CallAfter(m_WaitTimer, m_WaitTimer.StartTime(), [this] { SpawnFirstGear(); });
}

void TapTrackTrayFtuxBehaviour::SpawnFirstGear()
{
    constexpr const char* LINE = "FTUX_GEAR1_APPEARS_A";
    // Takes the tiles of the first track step, so the gear lies where that step's track will lead.
    SpawnGearAtTile(Global::FTUXData::GetFtuxTileDataByFtuxType(eBuilderModeFTUXType::FIRST_PLACE_TRACKS));
    VOController::StopAllVoiceOvers();
    VOController::PlayVoiceOver(LINE);
    CallAfter(m_WaitTimer, VOController::GetClipLength(LINE) * 1.15f, [this] { UnlockTray(); });
}
}
