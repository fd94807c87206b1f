/*
 * Plays what follows when the last gear is in the panel. StartPayoffSequence sends the bag to the
 * middle while the gears shrink and the panel slides out. When the bag arrives, the tutorial
 * decides the way: GoToCollection saves the prize and leaves the scene, ShowFtuxPayoff shows it
 * here. The second way ends in CollectGearDone, which lets touch and trains go again; the first
 * leaves without it.
 */
#include "game/scene/gears/GearController.h"

#include "core/time/DelayCall.h"
#include "core/touch/TouchManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/painter/GridPainter.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/collection/rewards/Bag.h"
#include "game/collection/rewards/PayoffSkin.h"
#include "game/reports/CollectionTelemetry.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/hud/GearPanel.h"
#include "ui/widgets/buttons/UIPanel.h"

// The panel is full: the surprise bag comes into the middle and is taken to the collection. In the tutorial it is opened at once.

namespace game
{
void GearController::StartPayoffSequence()
{
    // After a chest, trains run meanwhile, and may meet another gear. It waits.
    m_IsCollecting = true;
    // The prize is chosen before the bag moves, because GoToCollection saves whatever
    // WinnableItem() holds by then.
    WinnableObjectManager::Instance()->FindNextWinnableObject(true);
    Global::GearPayoffHelper::SetIsPlayingGearCollectionSequence(false);
    Global::ARHelper::SetCanSpawnARChest(true);
    CenterBag();
}

void GearController::CenterBag()
{
    // Two chains start here and run side by side: gears shrink, then the panel slides out and the
    // screen whitens; meanwhile the bag flies and decides alone where to go next.
    Panel()->m_OnGearsScaledDown.AddOnce(this, &GearController::OnGearsScaledDown);
    Panel()->ScaleDownGears();
    const Ref<Bag> bag = Panel()->GetBag();
    bag->UpdateLockedDisplay(false, false);
    // The bag leaves the panel for the layout but keeps its place in the world, so it neither
    // jumps nor slides out with the panel.
    bag->Owner()->AttachKeepingWorld(GetBuilderMode()->Owner());
    bag->FlyToMiddle(this, 1.125f, Bind(this, &GearController::OnBagCenteredToScreen));
}

void GearController::OnGearsScaledDown()
{
    Panel()->Panel()->PanelAnimationComplete.AddOnce(this, &GearController::OnGearPanelHidden);
    Panel()->SlideOut();
    if (const Ref<GameUIController> hud = ToolProvider::GetGameUIController())
        hud->WhitenScreen();
}

void GearController::OnGearPanelHidden(bool isHidden)
{
    // A call with false is passed over and the listener stays. Gears grow back once the panel is
    // out of sight, ready for its next opening.
    if (!isHidden || !Panel())
        return;
    Panel()->Panel()->PanelAnimationComplete.Remove(this, &GearController::OnGearPanelHidden);
    Panel()->ScaleUpGears();
}

void GearController::OnBagCenteredToScreen() { GenericFunctions::IsTutorialOver() ? GoToCollection() : ShowFtuxPayoff(); }

void GearController::GoToCollection()
{
    const Ref<WinnableObjectManager> winnable = WinnableObjectManager::Instance();
    // Saved before the count is reset and the scene is left, so the prize is kept by the time the
    // gears for it are gone.
    GenericFunctions::SaveUnlockedItem(winnable->WinnableItem());
    winnable->SetIsWinningBlueprintReward(false);
    if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter())
        painter->StopPainting();
    GearCount::Reset();

    const std::string id = GetBuilderMode()->ID();
    const bool isBlueprint = id.find(GameConstants::BLUEPRINT_MODE_KEY) != std::string::npos;
    CollectionTelemetry::SetCollectionEntry(isBlueprint ? "blueprint" : "grid", id);
    // Layouts of the child's own have numbers.
    const bool isNumber = !id.empty() && std::ranges::all_of(id, [](char c) { return c >= '0' && c <= '9'; });
    InGameTelemetry::OnExitGameScene(GameConstants::GO_TO_COLLECTION);
    // An id of digits alone, such as "12", passes false; one with other characters, or an empty
    // one, passes true.
    ToolProvider::GetGameUIController()->GoToCollection({{GameConstants::GIFT_RECEIVED_LOCATION_KEY, !isNumber}});
}

// In the tutorial

void GearController::ShowFtuxPayoff()
{
    constexpr const char* PAYOFF_PATH = "Prefabs/Collection/TrainPayoffFtux";
    Panel()->GetBag()->Owner()->SetActive(false);
    // Hides the flying gear, lets trains run and starts the spawner's timer anew while the prize
    // is shown.
    ResetGearController(true);

    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    items->SetWinnableItem(items->GiveTutorialPrize());
    // Lets the child touch the prize. OnFtuxPayoffShowcaseComplete takes the hold again under the
    // same key.
    TouchManager::Release("gear");

    const Ref<PayoffSkin> payoff = Load<PayoffSkin>(PAYOFF_PATH);
    // Without the prefab the sequence still has to end, or m_IsCollecting would stay set and no
    // further gear could be collected.
    if (!payoff)
        return OnFtuxPayoffShowcaseComplete();
    m_FtuxPayoffSkin = Instantiate(payoff, GetBuilderMode()->Owner());
    m_FtuxPayoffSkin->Initialize();
    m_FtuxPayoffSkin->ActivatePayoffSequence();
    m_FtuxPayoffSkin->m_OnShowcaseCompleted = [this](const std::string&) { OnFtuxPayoffShowcaseComplete(); };
}

void GearController::OnFtuxPayoffShowcaseComplete()
{
    constexpr float LANDING = 3;
    TouchManager::Hold("gear", ToolProvider::GetGameUIController());
    GearCount::Set(0);
    // Its camera shows the prize until that has landed in the tray.
    DelayCall::BySeconds(LANDING,
                         [payoff = m_FtuxPayoffSkin]
                         {
                             // Something else may have destroyed the prize within the three
                             // seconds.
                             if (payoff)
                                 Destroy(payoff->Owner());
                         });
    // Raised while the skin still exists, since listeners let its object fly to the tray. They
    // must cope with null.
    m_OnFtuxPrizeShown.Raise(m_FtuxPayoffSkin ? m_FtuxPayoffSkin->ShowcasedObject() : nullptr);
    if (Panel())
        Panel()->InstantiateBag(true);
    // Releases the hold taken above and tells listeners that the sequence is over.
    CollectGearDone();
}
}
