/*
 * Runs the collection screen from its loading to its closing. OnViewLoaded resets the state,
 * remembers where the player comes from and starts either a plain visit or the reveal of a prize.
 * That origin also decides in OnButtonFired whether the way back leads to the game or to the main
 * menu. Focus changes move and switch the touch blocker, depending on whether a reveal is going
 * on. CloseView settles progress that is still due before it stops the routines, the timer and the
 * tweens.
 */
#include "game/collection/Collection.h"

#include "audio/AudioManager.h"
#include "core/extensions/FixedMap.h"
#include "core/touch/TouchBlocker.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Marketing.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/catalogue/tables/RunData.h"
#include "game/collection/rewards/PayoffSkin.h"
#include "game/collection/rewards/PayoffToysAndTracks.h"
#include "game/collection/shelves/ShelfItems.h"
#include "game/collection/shelves/ShelfScrollItemController.h"
#include "game/collection/shelves/ShelfScrollerDataItem.h"
#include "game/collection/showcases/ShowcaseManager.h"
#include "game/reports/CollectionTelemetry.h"
#include "news/hub/PemboNetworkHubMorePemboAdService.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/loading/AutoLoader.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(Collection, m_ShelfTrayController, m_BackButton, m_Panel, m_TouchblockerForScroll, m_PayoffSkin, m_PayoffToysAndTracks,
              m_GodLightEffect, m_WhiteScreen, m_GlowHint)

PerRun<std::map<Ref<Material>, Held<Material>>> Collection::s_LockedMaterials;

namespace
{
// Each world's shelf is named after the engine that lives there.
constexpr auto STORE_PACK_TO_SHELF_ITEM = MakeFixedMap<std::string_view, std::string_view>({
    {"COUNTRYSIDE", "Chuffo"},
    {"WINTER_WONDERLAND", "Ferrow"},
    {"SPOOKY_FOREST", "Wendle"},
    {"AQUA_PARK", "Velmore"},
    {"JURASSIC_COVE", "Rusko"},
    {"CITY_BLOCK", "Nobbel"},
    {"MAGICAL_KINGDOM", "Grimble"},
    {"COASTER_CITY", "Saffra"},
    {"MINI_PACK_1", "Cogwort"},
    {"MINI_PACK_2", "Kazumo"},
    {"MINI_PACK_3", "Obrak"},
    {"MINI_PACK_4", "Zinna"},
});
// Must be spelt as in the table above, since ScrollToNews compares them with what ShelfOfPack
// returns.
constexpr const char *FIRST_SHELF = "Chuffo", *SECOND_SHELF = "Ferrow", *THIRD_SHELF = "Wendle", *FAR_SHELF = "Obrak";
}

// "WINTER_WONDERLAND" gives "Ferrow". The view points into the constant table and stays valid
// after the call.
std::string_view Collection::ShelfOfPack(std::string_view packId)
{
    return STORE_PACK_TO_SHELF_ITEM.contains(packId) ? STORE_PACK_TO_SHELF_ITEM.at(packId) : std::string_view();
}

// These are the shelves around the start of a visit: without news, ScrollToNews begins at the
// second and glides to the first. A shelf that cannot be loaded is passed over.
void Collection::ExpectVisit()
{
    for (const char* const shelf : {SECOND_SHELF, FIRST_SHELF, THIRD_SHELF})
        if (const auto original = Load<SceneObject>(std::string("Prefabs/Collection/Shelves/") + shelf))
            for (const Ref<PemboSprite>& sprite : original->GetAllBelow<PemboSprite>(true))
                sprite->Expect();
}

Ref<Material> Collection::GetLockedMaterial(Ref<Material> material)
{
    // Looking up a new material leaves an empty entry, which is filled just below. Later calls get
    // the same copy, and the original keeps its shader and colour.
    Held<Material>& locked = (*s_LockedMaterials)[material];
    if (!locked)
    {
        locked = material->Copy();
        locked->SetShader(SHADER_NAME);
        locked->SetColour(LOCKED_COLOR);
        locked->SetNumber("_Locked", 1);
    }
    return locked;
}

// Its life

void Collection::OnStart()
{
    Super::OnStart();
    // Invisible by its size alone; ShineAtShelf lets it grow from there.
    m_GodLightEffect->SetLocalScale({});
    m_GlowHint->SetActive(false);
    for (const Ref<ShelfScrollerDataItem>& shelf : Shelves())
        shelf->Initialize();
    // Closes the circle of OpenBag, which starts this timer after each simulated tap.
    m_SimulateTapTimer.m_OnDone = [this] { OpenBag(); };
}

void Collection::OnDestroy()
{
    StopReveal();
    s_LockedMaterials->clear();
    Super::OnDestroy();
}

// Called on closing and again on destruction, so it has to bear a second run. After a plain visit
// the four tweens were never set, and killing them must do no harm either.
void Collection::StopReveal()
{
    StopRoutines();
    m_SimulateTapTimer.Stop();
    for (const Tween& tween : {m_MoveZ, m_GotoShelfSequence, m_GodLightSequence, m_UnlockedItemAnimationSequence})
        tween.Kill();
}

// Built anew at each call, and empty while the list has no data. Whoever wants the first shelf has
// to check for that.
std::vector<Ref<ShelfScrollerDataItem>> Collection::Shelves() const
{
    std::vector<Ref<ShelfScrollerDataItem>> shelves;
    if (const Ref<ScrollData> data = m_ShelfTrayController->GetScrollData())
        for (const Ref<ScrollDataItem>& entry : data->ComponentList())
            shelves.push_back(Cast<ShelfScrollerDataItem>(entry));
    return shelves;
}

// The reveal switches between two handlers here: OpenBag while the bag is closed, OnButtonFired
// before and after.
void Collection::SetBackKey(void (Collection::*handler)()) { FlowManager::HoldBackKey("collection", this, Bind(this, handler)); }
void Collection::ShowHubButton() { Marketing::ShowHubButton(GameConstants::HUB_BUTTON_COLLECTION_LOCATION); }

void Collection::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    CollectionTelemetry::OnEnterCollection();
    SetBackKey(&Collection::OnButtonFired);
    m_BlueprinPayoffTriggered = false;
    // Stays off for as long as the view is open; CloseView allows it again.
    AutoLoader::SetCanAutoLoadAsync(false);
    m_ShelfTrayController->SetScrollData(m_ShelfTrayController->GetScrollData());
    m_BackButton->ButtonFiredResponse.AddOnce(this, &Collection::OnButtonFired);
    // Hidden until it is clear what kind of arrival it is. StartVisit shows it, and so does a
    // reveal, at its end or when it has nothing to show.
    m_BackButton->Owner()->SetActive(false);
    m_WhiteScreen->Hide();
    // Without an origin neither visit nor reveal begins, and m_FromKey keeps what it had.
    // OnButtonFired treats an empty one like the main menu.
    if (!parameters.contains(ActionNode::FROM_PARAM))
        return;
    m_FromKey = parameters.Get(ActionNode::FROM_PARAM, std::string());
    if (IsRewardWaiting())
        StartReward();
    else
        StartVisit();
}

void Collection::GainFocus(const Parameters& parameters)
{
    Super::GainFocus(parameters);
    // On a visit the shelves are free again; during a reveal they stay blocked, though OnFocusLost
    // switched the blocker on in both cases.
    m_TouchblockerForScroll->Owner()->SetActive(m_IsPayingOff);
    AdjustScrollTouchBlockerPosition(true);
}

void Collection::OnFocusGain()
{
    Super::OnFocusGain();
    // The return from the booklet is the end of the reveal. WaitForPayoffEnd has left it to this
    // place.
    if (FlowManager::Instance()->LastActiveViewKey == GameConstants::BOOKLET_PAYOFF_SCENE_KEY)
        OnPayoffDone();
}

void Collection::OnFocusLost()
{
    Super::OnFocusLost();
    m_TouchblockerForScroll->Owner()->SetActive(true);
    AdjustScrollTouchBlockerPosition(false);
}

void Collection::AdjustScrollTouchBlockerPosition(bool hasFocus)
{
    const Ref<SceneObject> blocker = m_TouchblockerForScroll->Owner();
    const Vector3 place = blocker->LocalPosition();
    blocker->SetLocalPosition(
        {place.x, place.y, hasFocus ? SCROLL_TOUCH_BLOCKER_LOCAL_Z_OFFSET_GAINFOCUS : SCROLL_TOUCH_BLOCKER_LOCAL_Z_OFFSET_LOSSFOCUS});
}

void Collection::CloseView(const Parameters& parameters)
{
    // A prize that is still on its way has been saved; nothing of it may reach into the next screen.
    AdvanceProgress();
    // Comes after the progress step, and before the base class closes the view.
    StopReveal();
    ToolProvider::SetCurrentBuilderMode(Ref<BuilderMode>());
    AutoLoader::SetCanAutoLoadAsync(true);
    Super::CloseView(parameters);
}

void Collection::StartClosingSequence()
{
    Super::StartClosingSequence();
    Marketing::HideHubButton();
}

void Collection::OnViewClosed()
{
    Super::OnViewClosed();
    Marketing::StopHubButton();
}

// A visit

void Collection::StartVisit()
{
    ShowHubButton();
    m_ShelfTrayController->RemoveDummyItems();
    m_BackButton->Owner()->SetActive(true);
    m_PayoffSkin->HideBag();
    m_PayoffToysAndTracks->HideBag();
    // The shelves may scroll by themselves on a visit, whereas StartReward forbids it so that the
    // place of the prize stays put.
    m_ShelfTrayController->SetAutoScrollTimer(true);
    PlayWelcome();
    ScrollToNews();
}

void Collection::PlayWelcome() const
{
    // Reads the old value and sets the mark in one go. The first visit finds it unset and goes on
    // to the introduction below, for which other voices are silenced; later ones get a random
    // greeting.
    if (std::exchange(*Global::VOData::FTUX_COLLECTION_VO_PLAYED, true))
        return VOController::PlayVoiceOver("COLLECTION_MAINMENU_RANDOM");
    VOController::StopAllVoiceOvers();
    VOController::PlayVoiceOver("FTUX_COLLECTION");
}

void Collection::DebugVerifyAllItemVos() const
{
    for (const Ref<ShelfItem>& item : Owner()->GetAllBelow<ShelfItem>(true))
        if (!Cast<ShelfTrainItem>(item))
            VOController::PlayGridObjectName(item->ItemName());
}

// It comes gliding from elsewhere, so that the child sees how much there is.
void Collection::ScrollToNews()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    // An unknown pack and no news at all both give an empty name, and the first shelf becomes the
    // goal.
    const std::string news(ShelfOfPack(saves->Load(GameConstants::NEW_ITEMS_IN_COLLECTION_KEY, "")));
    // The start must differ from the goal, or nothing would glide. For news on "Ferrow" it starts
    // at "Obrak"; in the other cases it starts at "Ferrow".
    m_ShelfTrayController->SnapToItem(std::string(news == SECOND_SHELF ? FAR_SHELF : SECOND_SHELF));
    StartStoppableRoutine(this, WaitAndScroll(news.empty() ? FIRST_SHELF : news));
    // Forgotten at once, so the next visit does not lead to the same news again.
    saves->Save(GameConstants::NEW_ITEMS_IN_COLLECTION_KEY, "");
}

Routine Collection::WaitAndScroll(std::string shelf)
{
    co_yield WaitIfPaused(true);
    ScrollToShelf(shelf);
}

void Collection::ScrollToShelf(const std::string& shelf)
{
    // Twice the usual speed of the tray.
    m_ShelfTrayController->ScrollTo(2 * m_ShelfTrayController->ScrollVelocity(), shelf, true, false);
}

bool Collection::IsInFront()
{
    // Asks for the null instance first, because this can be called when there is no flow manager.
    return !FlowManager::IsInstanceNull() && Cast<Collection>(FlowManager::Instance()->CurrentView()) &&
           !PemboNetworkHubMorePemboAdService::MorePemboIsShowing();
}

void Collection::OnButtonFired()
{
    if (const Ref<ShowcaseManager> showcases = ShowcaseManager::Instance(); showcases->IsShowcasing())
        return showcases->StopShowcase();
    const Ref<FlowManager> flow = FlowManager::Instance();
    // Another view is already in front, so a late press must not trigger a second change of
    // screen.
    if (!Cast<Collection>(flow->CurrentView()))
        return;
    if (m_Payoff)
        m_Payoff->Reset();

    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    const bool isFromMenu = m_FromKey.empty() || IsComingFrom(GameConstants::MAIN_MENU_SCENE_KEY);
    const bool isToGame = !isFromMenu && (IsComingFrom(GameConstants::GAME_SCENE_KEY) || IsComingFrom(GameConstants::RATE_THIS_APP));
    // A prize taken to the game is reported as such. The plain closing is reported from the menu
    // or with empty hands; any other origin with a prize in hand reports neither.
    if (isToGame && !items->WinnableItem().empty())
        CollectionTelemetry::SendGetRewardEvent(items->WinnableItem(), GameConstants::GO_TO_GAME_SCENE, m_FromKey);
    else if (isFromMenu || items->WinnableItem().empty())
        CollectionTelemetry::SendCloseCollectionEvent(m_FromKey);
    if (isToGame)
    {
        // Whoever builds hears the trains.
        AudioManager::Instance()->StopMusic(true);
        flow->TriggerAction(GameConstants::GO_TO_GAME_SCENE);
        return;
    }
    // Nobody takes it over there, and the child has seen it.
    if (m_Payoff)
        items->SetWinnableItem({});
    flow->TriggerAction(GameConstants::GO_TO_MAIN_MENU);
}
}
