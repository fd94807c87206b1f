// How a prize comes into the collection: the bag, the showcase, the flight to the shelf, and what it has completed.

#include "game/collection/Collection.h"

#include "ads/AdvertisementHelper.h"
#include "audio/PlaySound.h"
#include "audio/ScreenMusic.h"
#include "core/extensions/EnumExtensions.h"
#include "core/touch/TouchBlocker.h"
#include "core/touch/TouchManager.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/catalogue/tables/Blueprints.h"
#include "game/collection/rewards/Bag.h"
#include "game/collection/rewards/PayoffSkin.h"
#include "game/collection/rewards/PayoffToysAndTracks.h"
#include "game/collection/shelves/Shelf.h"
#include "game/collection/shelves/ShelfItems.h"
#include "game/collection/shelves/ShelfScrollItemController.h"
#include "game/collection/shelves/ShelfScrollerDataItem.h"
#include "game/collection/showcases/ShowcaseManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
using Global::Blueprints;

namespace
{
// Where a prize stands below the middle of its place.
constexpr float FOOT = 40;
}

// Coming from the game counts even without a prize in hand; StartReward then finds no payoff and
// shows the shelves instead. From the main menu a prize must really be there, or it is a plain
// visit.
bool Collection::IsRewardWaiting() const
{
    return IsComingFrom(GameConstants::GAME_SCENE_KEY) ||
           (IsComingFrom(GameConstants::MAIN_MENU_SCENE_KEY) && !WinnableObjectManager::Instance()->WinnableItem().empty());
}

// Empty means that there is nothing to reveal, be it for want of a prize or because its type is
// NONE. StartReward takes both the same way.
Ref<Payoff> Collection::ChoosePayoff() const
{
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    if (items->WinnableItem().empty())
        return {};
    switch (items->RewardType())
    {
    case eRewardType::TRAIN_SKIN:
        return m_PayoffSkin;
    case eRewardType::TOY_TRACK:
        return m_PayoffToysAndTracks;
    case eRewardType::NONE:
        break;
    }
    return {};
}

// Sets the reveal going and then leaves it to callbacks: the payoff runs its own sequence and
// calls MoveObjectToShelfItem at the end. Both bags are hidden first, since the payoff is chosen
// only afterwards.
void Collection::StartReward()
{
    m_ShelfTrayController->RemoveDummyItems();
    m_ShelfTrayController->SetAutoScrollTimer(false);
    m_PayoffSkin->HideBag();
    m_PayoffToysAndTracks->HideBag();
    m_WhiteScreen->Flash(1);
    m_Payoff = ChoosePayoff();
    // With nothing to reveal, the screen must be usable at once. The back key still has the
    // handler from OnViewLoaded, so only the button on the screen has to appear.
    if (!m_Payoff)
    {
        m_BackButton->Owner()->SetActive(true);
        ShowHubButton();
        if (const auto shelves = Shelves(); !shelves.empty())
            ScrollToShelf(shelves.front()->ItemId());
        return;
    }
    // From here GainFocus keeps the touch blocker on, so a focus change during the reveal cannot
    // free the shelves.
    m_IsPayingOff = true;
    SetBackKey(&Collection::OpenBag);
    SaveReward();
    const std::string item = WinnableObjectManager::Instance()->WinnableItem();
    // Finds the place of the prize as well. MoveObjectToShelfItem later decides by it whether
    // there is a flight.
    HideFromShelves(item);

    m_Payoff->Initialize();
    m_Payoff->ActivatePayoffSequence();
    m_TouchblockerForScroll->Owner()->SetActive(true);
    m_ShelfTrayController->SnapToShelfItem(item);
    m_Payoff->m_OnShowcaseCompleted = Bind(this, &Collection::MoveObjectToShelfItem);
}

// What is kept

void Collection::SaveReward()
{
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    GenericFunctions::SaveUnlockedItem(items->WinnableItem());
    items->AddUnlockedItem(items->WinnableItem());
    // A prize that is itself a blueprint reward does not move the progress on. For the others the
    // step is only noted here, and AdvanceProgress takes it later.
    m_IsProgressDue = !items->IsWinningBlueprintReward();
}

// Called when the prize leaves for its shelf and again when the view closes. The flag falls before
// the step is taken, so the second call does nothing, and a reveal that is cut short still gets
// its step.
void Collection::AdvanceProgress()
{
    if (std::exchange(m_IsProgressDue, false))
        WinnableObjectManager::Instance()->ProgressToNextWinnableObjectIndex([this](const std::string& id) { m_CompletedBlueprint = id; });
}

// What is saved already still looks as before: the prize, and a booklet that has just got its last piece.
void Collection::HideFromShelves(const std::string& item)
{
    m_UnlockedItem = m_ShelfTrayController->GetShelfItemWithRewardedObjectName(item);
    if (m_UnlockedItem)
        m_UnlockedItem->FakeItemLocked();
    // The requirements list their pieces in enum form, so the asset name has to be converted
    // before it is compared.
    const std::string need = AssetNameToEnum(item);
    // Each booklet that needs this piece is made to look locked, whether or not others are still
    // lacking. RefreshBookletItems gives them their true look at the end.
    for (const Ref<ShelfScrollerDataItem>& shelf : Shelves())
        for (const Ref<ShelfItem>& place : shelf->GetShelf()->ShelfItems())
            if (const Ref<ShelfBookletItem> booklet = Cast<ShelfBookletItem>(place))
                if (const auto needs = Blueprints::BlueprintsRequirements(booklet->BlueprintID());
                    std::ranges::find(needs, need, [](const char* id) { return std::string_view(id); }) != needs.end())
                    booklet->FakeItemLocked();
}

// The bag

// One press of the back key opens it, tap by tap.
void Collection::OpenBag()
{
    // Runs in rounds: tap, wait half a second, come back here through the timer. A tap that has
    // not opened the bag just costs another round, and the round that finds it open gives the key
    // back to OnButtonFired.
    const Ref<Bag> bag = m_Payoff->GetBag();
    // Ends the hold of the round before. It stands ahead of the check so that the last round
    // leaves nothing held.
    TouchManager::Release("bag");
    if (bag->IsOpened())
        return SetBackKey(&Collection::OnButtonFired);
    TouchManager::Hold("bag", this);
    bag->SimulateTap();
    m_SimulateTapTimer.Start();
}

// To the shelf

void Collection::MoveObjectToShelfItem()
{
    m_IsPayingOff = false;
    SetBackKey(&Collection::OnButtonFired);
    // Must come before the branch below, for both ways ask m_CompletedBlueprint whether a booklet
    // follows.
    AdvanceProgress();
    // Without a place on a shelf there is no flight. The reveal ends here, or goes on to the
    // booklet and ends when the focus comes back from there.
    if (!m_UnlockedItem)
    {
        m_Payoff->ShowcasedObject()->SetActive(false);
        return m_CompletedBlueprint.empty() ? OnPayoffDone() : OpenBookletPayoff(m_CompletedBlueprint);
    }
    const Ref<SceneObject> icon = m_UnlockedItem->IconSprite()->Owner();
    // Lifted by 50 for the landing; UpdateShelfItemVisuals gives the same 50 back, so the two must
    // change together. ShineAtShelf reads the lifted position: an icon at z 0 goes to -50, and the
    // light behind it to -45.
    icon->SetPosition(icon->Position() + Vector3{0, 0, -50});
    FlyToShelf();
    ShineAtShelf();
}

void Collection::FlyToShelf()
{
    const Ref<SceneObject> prize = m_Payoff->ShowcasedObject();
    const Vector3 place = m_UnlockedItem->Owner()->Position();
    m_GotoShelfSequence.Kill();
    Sequence flight;
    flight.Append(ScaleTo(prize, Payoff::FLYING_SCALE, PAYOFF_OBJECT_MOVING_DURATION).Ease(eEase::OUT_QUAD));
    flight.Join(MoveTo(prize, eAlong::X, place.x, PAYOFF_OBJECT_MOVING_DURATION));
    // The height is reached in half the time, 0.375 of 0.75 seconds, so the prize rises or sinks
    // first and then glides sideways: a curve instead of a straight line.
    flight.Join(MoveTo(prize, eAlong::Y, place.y - FOOT, PAYOFF_OBJECT_MOVING_DURATION / 2));
    flight.Delay(PAYOFF_OBJECT_MOVING_DELAY);
    m_GotoShelfSequence = flight;
}

void Collection::ShineAtShelf()
{
    constexpr float WHITE_DURATION = 0.5625f;
    const Vector3 place = m_UnlockedItem->IconSprite()->Owner()->Position();
    m_GodLightEffect->SetPosition(place + Vector3{0, -FOOT, 5});
    m_GodLightEffect->SetLocalScale({});
    m_GodLightSequence.Kill();
    Sequence shining;
    // Holds the item itself, so the call does not depend on what m_UnlockedItem is by then.
    shining.Call([item = m_UnlockedItem] { item->FadeToWhite(WHITE_DURATION); }).Interval(WHITE_DURATION);
    shining.Append(ScaleTo(m_GodLightEffect, 1, PAYOFF_OBJECT_MOVING_DURATION));
    shining.Join(TurnBy(m_GodLightEffect, {0, 0, 150}, PAYOFF_OBJECT_MOVING_DURATION).Ease(eEase::LINEAR));
    // Has the same delay as the flight but lasts 0.5625 + 0.75 = 1.3125 seconds against 0.75. The
    // look of the place therefore changes about half a second after the prize has arrived.
    shining.Delay(PAYOFF_OBJECT_MOVING_DELAY).OnComplete(this, &Collection::UpdateShelfItemVisuals);
    m_GodLightSequence = shining;
}

// The prize and the icon change places here: the icon gets its true look and shrinks to normal
// size, while the prize slips away behind it.
void Collection::UpdateShelfItemVisuals()
{
    constexpr float REAL_LOOK_DURATION = 3;
    const Ref<SceneObject> icon = m_UnlockedItem->IconSprite()->Owner();
    icon->SetPosition(icon->Position() + Vector3{0, 0, 50});
    m_UnlockedItem->UnlockAndSetVisual();

    m_MoveZ.Kill();
    m_UnlockedItemAnimationSequence.Kill();
    Sequence landing;
    landing.Append(ScaleTo(icon, 1, 1)).Join(ScaleTo(m_GodLightEffect, 0, 1));
    m_UnlockedItemAnimationSequence = landing;

    const Ref<ParticleSystem> stars = m_Payoff->ShelfStars();
    const Vector3 place = m_UnlockedItem->Owner()->Position();
    // Read after the icon went back, so the stars stand half a unit behind its resting place.
    stars->Owner()->SetPosition({place.x, place.y, icon->Position().z + 0.5f});
    stars->Play();
    PlaySound("QVBX_PO_RewardInPlace");
    m_UnlockedItem->FadeToRealAssets(REAL_LOOK_DURATION);
    m_ShelfTrayController->m_OnScrollCompleted = {};

    // Sets m_BlueprinPayoffTriggered at once, well before the prize has gone and WaitForPayoffEnd
    // looks at it.
    if (!m_CompletedBlueprint.empty())
        OpenBookletPayoff(m_CompletedBlueprint);
    const Ref<SceneObject> prize = m_Payoff->ShowcasedObject();
    m_MoveZ = MoveLocalTo(prize, eAlong::Z, 100, 0.2f)
                  .OnComplete(
                      [this, prize]
                      {
                          prize->SetActive(false);
                          StartStoppableRoutine(this, WaitForPayoffEnd());
                      });
}

// Ends the reveal only when no booklet follows. Otherwise OnFocusGain does it after the booklet,
// and doing it here too would run OnPayoffDone twice.
Routine Collection::WaitForPayoffEnd()
{
    constexpr float PAUSE = 0.75f;
    if (m_BlueprinPayoffTriggered)
        co_return;
    co_yield PausableWaitForSeconds(PAUSE);
    OnPayoffDone();
}

// A booklet can be opened now

void Collection::OpenBookletPayoff(const std::string& blueprintId)
{
    m_BlueprinPayoffTriggered = true;
    // The routine takes the id by value, because it still needs it after waiting, when the
    // caller's string may have changed.
    StartStoppableRoutine(this, ShowBooklet(blueprintId));
}

// A card may lie above the shelves, and the keys come back only when the show closes right there.
Routine Collection::ShowBooklet(std::string blueprintId)
{
    const Ref<FlowManager> flow = FlowManager::Instance();
    co_yield Until([flow] { return !flow->IsBusy() && IsInFront(); });
    // Such as "COUNTRYSIDE_Blueprint2".
    const std::size_t end = blueprintId.find(Blueprints::BlueprintBaseID);
    VOController::StopCurrentVoiceOver();
    VOController::PlayVoiceOver("BLUEPRINT_BOOK_UNLOCK_RANDOM");
    // The pack is what stands before BlueprintBaseID, the level is the last character: '2' - '0'
    // gives 2. So a level has one digit, and the id must not be empty, which both callers check.
    flow->TriggerAction(GameConstants::GO_TO_BOOKLET_PAYOFF,
                        Parameters().Add("PackIDKey", blueprintId.substr(0, end)).Add("PackLevelKey", int(blueprintId.back() - '0')));
}

void Collection::RefreshBookletItems()
{
    for (const Ref<ShelfScrollerDataItem>& shelf : Shelves())
        for (const Ref<ShelfItem>& item : shelf->GetShelf()->ShelfItems())
            if (const auto booklet = Cast<ShelfBookletItem>(item))
                booklet->SetLockedStatus();
}

// It is over

void Collection::OnPayoffDone()
{
    // A prize can be the last piece of several booklets, and only one of them has a show.
    RefreshBookletItems();
    // Reached straight from MoveObjectToShelfItem, after the pause in WaitForPayoffEnd, or on the
    // return from a booklet.
    m_IsPayingOff = false;
    // The music had its last word with the prize.
    if (const Ref<ScreenMusic> music = Get<ScreenMusic>())
        music->Play();
    AdvertisementHelper::ShowAdvertisement("ActivityGear");
    ShowHubButton();
    const Ref<SceneObject> back = m_BackButton->Owner();
    back->SetLocalScale({});
    // Must be active before WaitToReturn starts, whose loop ends as soon as the button is not.
    back->SetActive(true);
    ScaleTo(back, 1, 0.5f);
    m_TouchblockerForScroll->Owner()->SetActive(false);
    StartStoppableRoutine(this, WaitToReturn());
}

Routine Collection::WaitToReturn()
{
    // The first hint is due after 2 seconds, later ones 15 after the last. The countdown runs on
    // below zero while the narrator speaks: if he ends at second 6, the hint comes then and the
    // next about second 21.
    float countdown = DELAY_FOR_INITIAL_BACKBUTTON_HINT;
    while (m_BackButton->Owner()->IsActive())
    {
        countdown -= FrameTime();
        // What is shown large covers the key, and has its own.
        if (countdown <= 0 && !VOController::IsPlaying() && !ShowcaseManager::Instance()->IsShowcasing())
        {
            countdown = DELAY_FOR_BACKBUTTON_HINT;
            HintAtBackButton();
        }
        co_yield NextFrame();
    }
}

void Collection::HintAtBackButton()
{
    m_GlowHint->SetActive(true);
    m_GlowHint->SetLocalScale({10, 10, 10});
    const auto punch = [this]
    {
        PunchScale(m_BackButton->Owner(), {0.5f, 0.5f, 0}, 2, 3, 0.5f);
        m_GlowHint->SetActive(false);
    };
    // The glow closes in on the button from ten times its size, and only when it has vanished does
    // the button jump.
    ScaleTo(m_GlowHint, 0, 1.5f).OnComplete(punch);
}
}
