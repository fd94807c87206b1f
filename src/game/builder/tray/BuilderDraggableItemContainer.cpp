/*
 * Sorts the touches on a tray slot into taps, pushes of the row and pieces that leave the tray.
 * OnTouchBegan notes whether a tap is possible, OnTouchMoved withdraws that once the finger
 * strays, and OnTouchEnded drops the piece or carries out the tap. As soon as the base class's
 * move has led to a piece, m_GridObject is set and the events go on to it. From then on
 * m_GridObjectOnTouchBegun marks an unfinished drag, so that a slot destroyed in the middle of it
 * can still clear up.
 */
#include "game/builder/tray/BuilderDraggableItemContainer.h"

#include "audio/PlaySound.h"
#include "core/extensions/EnumExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "core/touch/TouchManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/TrayState.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/reports/InGameTelemetry.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/lists/DraggableScrollItemController.h"
#include "ui/widgets/lists/ScrollTouchController.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(BuilderDraggableItemContainer)

namespace
{
constexpr float GROUND_SCROLL_VELOCITY = 1500;

// The pieces of track on which no car stands, in the order of their tiles. None when there are as many cars as pieces.
std::vector<Ref<TrackPieceComponent>> FreeTrack(const BuilderMode& builderMode)
{
    constexpr float MINIMUM_SPACE_TO_SPAWN_TRAIN = 0.5f;
    const std::vector<Ref<BasicTrain>>& cars = builderMode.GetTrainController()->TrainsOnTrack();
    const auto isTaken = [&](Vector3 place)
    {
        return std::ranges::any_of(cars,
                                   [=](const Ref<BasicTrain>& car)
                                   {
                                       // Only the distance along the ground counts, not the
                                       // height. A car 0.3 away on both axes is 0.42 off and takes
                                       // the place; at 0.4 on both it is 0.57 off and leaves it
                                       // free.
                                       const Vector3 way = car->Owner()->Position() - place;
                                       return Vector2{way.x, way.z}.Length() < MINIMUM_SPACE_TO_SPAWN_TRAIN;
                                   });
    };
    std::vector<Ref<TrackPieceComponent>> freeTrack;
    std::size_t count = 0;
    for (const Ref<Tile>& tile : builderMode.GetGridHandler()->GridTiles())
    {
        const Ref<GridObject> piece = tile->SnappedObject();
        const Ref<TrackPieceComponent> track = piece ? piece->GetGridComponent<TrackPieceComponent>() : nullptr;
        if (!track)
            continue;
        // Goes up for each tile that holds track, taken or not, while the list takes a piece only
        // once, even if it is found on several tiles.
        ++count;
        if (!isTaken(track->Owner()->Position()))
            AddIfNewAndValid(freeTrack, track);
    }
    // With four such tiles and four cars the answer is empty, even if a car stands between two
    // places and one of them looks free.
    return count > cars.size() ? freeTrack : std::vector<Ref<TrackPieceComponent>>();
}
}

Ref<BuilderScrollDataItem> BuilderDraggableItemContainer::BuilderItem() const { return Cast<BuilderScrollDataItem>(m_ScrollDataItem); }

Ref<DraggableScrollItemController> BuilderDraggableItemContainer::List() const
{
    // May be empty, so the callers ask before they use it.
    return Cast<DraggableScrollItemController>(m_ScrollController);
}

eEngineId BuilderDraggableItemContainer::Engine() const
{
    const Ref<BuilderScrollDataItem> item = BuilderItem();
    // A name that belongs to no engine finds no member and becomes NONE, as does a slot without an
    // item.
    return item ? MemberNamed<eEngineId>(AssetNameToEnum(item->RealItemId())).value_or(eEngineId::NONE) : eEngineId::NONE;
}

// What a finger may do

bool BuilderDraggableItemContainer::IsCloneable() const
{
    // A slot that has its piece already may go on with it, or the piece could never be dropped
    // under the limit below.
    if (m_GridObject || !ToolProvider::GetGameUIController())
        return true;
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // Without a list the limit is 1: with nothing in hand 0 < 1 lets a piece out, with one in hand
    // 1 < 1 holds back the next slot.
    return builderMode && builderMode->DraggedGridObjectsCount() < (List() ? List()->MostPulledOut() : 1);
}

bool BuilderDraggableItemContainer::CanHandleInput()
{
    const PlayState& now = PlayState::Now();
    // While one of these holds, OnTouchEnded neither drops nor taps and leaves
    // m_GridObjectOnTouchBegun set. DestroyDraggableContainer then gives the piece up.
    if (now.m_IsGoingToRoom || now.m_RoomCamera || now.m_Mode == eGameMode::SHOW_CASE_MODE || now.m_Mode == eGameMode::OUTRO_MODE ||
        now.m_IsCameraFlying)
        return false;
    return FlowManager::IsInstanceNull() || !FlowManager::Instance()->IsBusy();
}

// One that is on the track already can be touched: a tap takes it home.
bool BuilderDraggableItemContainer::IsFourthEngine() const
{
    const eEngineId engine = Engine();
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    const Ref<TrainController> trains = builderMode ? builderMode->GetTrainController() : nullptr;
    // A full track closes only the slots of engines that are not on it. One whose name is found
    // among the cars stays open.
    return engine != eEngineId::NONE && trains && trains->EnginesOnGridIds().size() >= Global::TrainData::MAX_NUMBER_OF_TRAINS &&
           std::ranges::none_of(trains->TrainsOnTrack(), [=](const auto& car) { return car->TrainId() == NameOf(engine); });
}

// All else is pulled onto the board, and children pull grounds, too, also while a thumb holds the device. That chooses them. But a palm
// that slips, below a finger that paints, has tapped nothing.
bool BuilderDraggableItemContainer::IsTap(const TouchEvent& event)
{
    const Ref<GridPainter> painter = ToolProvider::GetGridPainter();
    // For a ground the way of the finger doesn't matter as long as the row itself has not moved;
    // everything else must have stayed within the slip.
    const bool isPulledGround = TrayState::Now().m_Shown == eGridObjectType::TERRAIN && List() && !List()->IsItemControllerMoved() &&
                                !(painter && painter->IsFingerPainting());
    return IsCloneable() && (GetTouchHandler().HasOnlySlipped(event) || isPulledGround);
}

bool BuilderDraggableItemContainer::OnTouchBegan(const TouchEvent& event)
{
    if (PlayState::Now().m_IsCameraFlying)
        return false;
    StopShakeHint();
    if (IsFourthEngine())
    {
        // Leaves before m_IsTouched is set, so the touch can't end as a tap either.
        InGameTelemetry::OnTooManyTrainsSpawned();
        return false;
    }
    // A piece that is out already takes the new touch itself, past the base class. The flag makes
    // sure that it is given up if the slot goes before the finger lifts.
    if (m_GridObject)
    {
        m_GridObjectOnTouchBegun = true;
        return m_GridObject->OnTouchBegan(event);
    }
    // Who taps an engine twice wants it on the track, and not home again.
    const bool isSecondTap = m_SecondTap.Notice();
    // A wheel, or a touch that only brings a rolling row to a halt, must not choose anything when
    // it ends.
    m_IsTouched = !event.m_IsWheel && !isSecondTap && !(List() && List()->IsStoppedByTouch());
    return Super::OnTouchBegan(event);
}

void BuilderDraggableItemContainer::OnTouchMoved(const TouchEvent& event)
{
    // Who pushes the row and comes back has tapped nothing.
    m_IsTouched = m_IsTouched && IsTap(event);
    if (!m_GridObject)
    {
        // The chance of a tap goes as well, so that a tray which opens again under the same finger
        // isn't tapped by it.
        if (!TrayState::Now().m_CanDragOutBuilderItem)
        {
            m_IsTouched = false;
            return;
        }
        const Ref<BuilderScrollDataItem> item = BuilderItem();
        // Returning before the base class keeps it from pulling anything out. Grounds always end
        // here, but m_IsTouched stays as it is, so they can still be tapped.
        if (!item || !item->IsAvailableToClone() || TrayState::Now().m_Shown == eGridObjectType::TERRAIN || !IsCloneable())
            return;
        Super::OnTouchMoved(event);
        // The move may have been too small, or there was no template; then there is nothing to
        // hand over yet.
        if (!m_GridObject)
            return;
        // The piece is in the hand in this very frame.
        HandOver(event);
    }
    // The move that brought the piece out reaches it too, right after the start that HandOver gave
    // it.
    m_GridObject->OnTouchMoved(event);
}

void BuilderDraggableItemContainer::OnTouchEnded(const TouchEvent& event)
{
    m_SecondTap.Notice();
    if (IsCloneable() && CanHandleInput())
    {
        if (m_GridObject)
            LetGo(event);
        else if (m_IsTouched && IsTap(event) && event.m_Phase != eTouchPhase::CANCELED)
            OnContainerClicked();
        // Cleared only after LetGo. Were it still set, DestroyDraggableContainer would give up a
        // piece that has just been dropped.
        m_GridObjectOnTouchBegun = false;
    }
    m_IsTouched = false;
    Super::OnTouchEnded(event);
    // What was dropped may have been the last one needed: then its entry takes no more drags.
    if (HasBeenCloned() && !IsReadyForDestruction())
        DestroyDraggableContainer();
}

// The piece

Ref<GridObject> BuilderDraggableItemContainer::CreateGridObject(const std::string& folderPath)
{
    m_GridObject = BuilderItemLoader::LoadGridObject(m_ItemId, folderPath);
    // Without a piece the picture stays visible and OnTouchMoved stops before HandOver.
    if (!m_GridObject)
        return {};
    // As a child at the slot's own origin, the piece goes wherever the slot is carried. The
    // picture is hidden only now that there is something to take its place.
    m_GridObject->Owner()->AttachKeepingLocal(Owner());
    m_GridObject->Owner()->SetLocalPosition({});
    m_GridObject->SetBoard(ToolProvider::GetCurrentBuilderMode());
    m_Item->SetActive(false);
    Owner()->SetLayer(Global::PhysicsData::GridObject);
    const eGridObjectType tray = TrayState::Now().m_Shown;
    SetGridObjectAsHint(m_IsCarriedByHint);
    m_GridObject->SetInDraggingMode(true, true, tray == eGridObjectType::TERRAIN);
    // Only the train tray names an engine by its item. A vehicle from another tray stays as its
    // template made it.
    if (const auto vehicle = Cast<GridObjectVehicle>(m_GridObject); vehicle && tray == eGridObjectType::TRAIN)
        vehicle->InitializeTrain(AssetNameToEnum(m_ItemId));
    return m_GridObject;
}

void BuilderDraggableItemContainer::SetGridObjectAsHint(bool isHint)
{
    // Before there is a piece this does nothing; CreateGridObject passes m_IsCarriedByHint on
    // later.
    if (m_GridObject)
        m_GridObject->SetAsHandHint(isHint);
}

void BuilderDraggableItemContainer::HandOver(const TouchEvent& event)
{
    // The finger came down before the piece existed, so the present event serves as its start.
    // Without it the piece would get moves that never began.
    m_GridObject->OnTouchBegan(event);
    m_GridObjectOnTouchBegun = true;
    HighlightGoals(true);
    PlaySound("QVBX_Builder_FingerSnap");
}

void BuilderDraggableItemContainer::HighlightGoals(bool isHighlighted) const
{
    const eGridObjectType type = m_GridObject->GridObjectType();
    if (const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode())
    {
        // Going dark takes two steps: builder mode forgets the piece, and the ghosts of its type
        // get HIDE_ME in place of its id.
        if (!isHighlighted)
            builderMode->RemoveHighlightedGridObject(m_GridObject);
        builderMode->HighlightGhostObjects(isHighlighted ? m_GridObject->ObjectID() : BuilderMode::HIDE_ME, type);
        // Listeners hear only of what the child carries, not of what the hand shows.
        if (!m_IsCarriedByHint)
            builderMode->m_OnGoalsHighlighted.Raise(m_GridObject, isHighlighted);
    }
}

void BuilderDraggableItemContainer::LetGo(const TouchEvent& event)
{
    // It may be gone at the end of this.
    const Ref<GridObject> piece = m_GridObject;
    // Who brings it back into the tray wants none, and can't see what lies behind that. Beside the board it falls by itself. But where
    // track leads towards the child, the last free place looks out from behind the tray's rim.
    const auto tray = List() ? List()->Owner()->GetBelow<ScrollTouchController>() : nullptr;
    // With a free place under the piece, the point to be tested is moved by TAP_SLIP, so a finger
    // just inside the rim still drops it on the board. Without one the finger itself counts.
    const Vector2 finger = piece->Hand().CurrentTouchEvent().m_Position, rim{0, piece->IsPlaceFree() ? TouchHandler::TAP_SLIP : 0};
    if (tray && !m_IsCarriedByHint && piece->IsWithinGridBounds() && TouchManager::Instance()->IsAt(finger + rim, tray->Owner()))
    {
        PlaySound("QVBX_Builder_TileFall");
        // Has to come before OnTouchEnded below, as the piece is released there.
        piece->GetBoard()->Hold(piece, eHold::OVER_BIN);
    }
    piece->OnTouchEnded(event);
    HighlightGoals(false);
}

void BuilderDraggableItemContainer::GiveUp()
{
    // HighlightGoals reads the piece, so this comes first. Builder mode then hears of the end of
    // the drag and of the release before the deletion starts, and the news about the trains goes
    // out last.
    HighlightGoals(false);
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // Without a builder mode only the first step is taken, and the piece is not deleted here.
    if (!builderMode)
        return;
    builderMode->OnGridObjectDragEnded(m_GridObject);
    builderMode->OnGridObjectReleased(m_GridObject);
    m_GridObject->StartDeletionProcess(true, false);
    builderMode->GetTrainController()->NotifyObserversOnTrainListUpdate(false);
}

// Whoever ends the drag: the finger while nothing may be dropped, the app that comes back without it, the hand that stops.
void BuilderDraggableItemContainer::DestroyDraggableContainer()
{
    // The exchange lets this happen once, even if the slot is told to go again. After an ordinary
    // drop the flag is down already and only the base class has work to do. For a piece of the
    // hand just the goals go dark; it is not deleted here.
    if (std::exchange(m_GridObjectOnTouchBegun, false) && m_GridObject)
        m_IsCarriedByHint ? HighlightGoals(false) : GiveUp();
    Super::DestroyDraggableContainer();
}

// Taps

void BuilderDraggableItemContainer::OnContainerClicked()
{
    const Ref<BuilderScrollDataItem> item = BuilderItem();
    if (!item || !ToolProvider::GetGameUIController() || !ToolProvider::GetCurrentBuilderMode())
        return;
    const eGridObjectType tray = TrayState::Now().m_Shown;
    // It lies in the tray that is just making way for another, or for a ride.
    if (!TrayState::Now().m_CanDragOutBuilderItem || CollectionData::GetTrayFromItem(item->RealItemId()) != tray)
        return;
    // In the other trays a tap has no effect.
    if (tray == eGridObjectType::TRAIN)
        OnEngineClicked();
    else if (tray == eGridObjectType::TERRAIN && List())
        List()->ScrollTo(GROUND_SCROLL_VELOCITY, item->RealItemId(), true, false);
}

// Onto the track, or home.
void BuilderDraggableItemContainer::OnEngineClicked()
{
    // Comes before all the returns, so a quick second tap is ignored whether this one brought the
    // engine out, took it home or found no place.
    m_SecondTap.Expect();
    const Ref<BuilderScrollDataItem> item = BuilderItem();
    const eEngineId engine = Engine();
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    const Ref<TrainController> trains = builderMode->GetTrainController();
    const bool isTutorialOver = GenericFunctions::IsTutorialOver();
    const std::vector<eEngineId> present = trains->EnginesOnGridIds();
    // Ends here in any case, or the same engine would be spawned twice. During the tutorial, and
    // outside build mode, the tap leaves the engine where it is.
    if (std::ranges::find(present, engine) != present.end())
    {
        if (isTutorialOver && PlayState::Now().m_Mode == eGameMode::BUILD_MODE)
            trains->RemoveEngineFromGrid(engine);
        return;
    }

    const std::vector<Ref<TrackPieceComponent>> track = FreeTrack(*builderMode);
    // The child only hears a sound, and the engine still counts as untried.
    if (track.empty())
        return PlaySound("QVBX_Builder_TileFall");
    item->SetItemTried(true);
    // The tutorial counts on where it stands.
    const int place = !isTutorialOver && track.size() > 1 ? 1 : GlobalRandom().Int(0, int(track.size()));
    // In the tutorial, with two or more free pieces, the place is 1, the second in the order of
    // the tiles. Otherwise it is drawn among all that are free.
    GridObjectVehicle::SpawnNewTrainOnGrid(std::string(NameOf(engine)), track[std::size_t(place)]);
}

// Looks

void BuilderDraggableItemContainer::OnDestroy()
{
    // Both move objects below this slot and must not run on once those are gone.
    m_HighlightTweener.Kill();
    m_ShakeHintSequence.Kill();
    Super::OnDestroy();
}

void BuilderDraggableItemContainer::OnScrollDataItemChanged(Ref<ScrollDataItem> dataItem)
{
    Super::OnScrollDataItemChanged(dataItem);
    // The shake may be in mid swing when the slot gets another item; this sets its turn and size
    // straight for the new one.
    StopShakeHint();
}

void BuilderDraggableItemContainer::Highlight()
{
    // Brings a running hop back to size 1, so that the next one doesn't start from a swollen
    // picture.
    StopHighlight();
    if (Owner()->ChildCount() > 0)
        m_HighlightTweener = PunchScale(Owner()->Child(0), {1.2f, 1.2f, 1.2f}, 0.45f, 1, 0);
}

void BuilderDraggableItemContainer::StopHighlight()
{
    // A hop that is over needs no reset, and the child keeps the scale it has.
    if (m_HighlightTweener.IsOver())
        return;
    m_HighlightTweener.Kill();
    Owner()->Child(0)->SetLocalScale({1, 1, 1});
}

// The copy stays in the tray, and would keep the size of the moment.
void BuilderDraggableItemContainer::Clone()
{
    StopHighlight();
    StopShakeHint();
    // A new prize still swings as it appears.
    if (const Ref<BuilderScrollDataItem> item = BuilderItem(); item && item->IconSprite())
        item->IconSprite()->Owner()->SetLocalScale(item->RestScale());
    // Copies last, when hop, shake and icon size have been put to rest.
    Super::Clone();
}

void BuilderDraggableItemContainer::PlayShakeHint()
{
    StopShakeHint();
    if (m_ScrollDataItem && m_Item)
        m_ShakeHintSequence =
            Sequence().Append(PunchTurn(m_Item, {0, 0, 15}, 1, 3, 1)).Join(PunchScale(m_Item, {0.35f, 0.35f, 0}, 1, 2, 0.15f));
}

void BuilderDraggableItemContainer::StopShakeHint()
{
    // The shake ends in any case, but turn and size can only be reset where there is something to
    // show.
    m_ShakeHintSequence.Kill();
    if (!m_ScrollDataItem || !m_Item)
        return;
    m_Item->SetLocalAngles({});
    m_Item->SetLocalScale({1, 1, 1});
}

void BuilderDraggableItemContainer::SetItemAvailability(bool isAvailable)
{
    // Tints the sprites below the slot, not just the icon, and then tells the data item, so that
    // look and dragging agree.
    for (const Ref<PemboSprite>& sprite : Owner()->GetAllBelow<PemboSprite>(true))
        sprite->SetColor(isAvailable ? BuilderScrollDataItem::ITEM_AVAILABLE_COLOR : BuilderScrollDataItem::ITEM_UNAVAILABLE_COLOR);
    if (const Ref<BuilderScrollDataItem> item = BuilderItem())
    {
        item->m_IsDraggable = isAvailable;
        item->SetIsDisabled(!isAvailable);
    }
}
}
