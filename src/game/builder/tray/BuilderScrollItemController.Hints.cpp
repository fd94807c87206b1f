// How the tray shows the child what to do, and greets engines that come home.

#include "game/builder/tray/BuilderScrollItemController.h"

#include "core/extensions/ListExtensions.h"
#include "core/touch/TouchManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/hints/AnimatedHandPathHint.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/BuilderDraggableItemContainer.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/TerrainPainterDragHint.h"
#include "game/builder/tray/TrayState.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/TrainController.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/lists/ScrollBehaviour.h"
#include "ui/widgets/lists/ScrollData.h"

namespace game
{
namespace
{
using eTray = eGridObjectType;

// The lowest part of the screen that a hint may lead to: the tray covers what lies further down.
constexpr float SCREEN_BOTTOM = 0.22f;

// The place of one of them, drawn by chance, or nothing for an empty list. The size is passed as
// the upper bound, so this relies on Int leaving that bound out.
template <class T>
std::optional<Vector3> AnyPlaceOf(const std::vector<Ref<T>>& things)
{
    return things.empty() ? std::nullopt
                          : std::optional(things[std::size_t(GlobalRandom().Int(0, int(things.size())))]->Owner()->Position());
}

// Works on its own copy of the list, so the caller's stays whole. Heights are parts of the screen,
// counted from its bottom edge.
template <class T>
std::vector<Ref<T>> AboveTray(const BuilderMode& builderMode, std::vector<Ref<T>> things)
{
    const Ref<Camera> camera = builderMode.GetBuilderCamera()->GetCamera();
    std::erase_if(things, [&](const Ref<T>& thing) { return camera->WorldToViewport(thing->Owner()->Position()).y < SCREEN_BOTTOM; });
    return things;
}
}

// There is no hand until its loader has finished and OnNotify has set m_Hint, so these four answer
// for that time too, with false or null.
bool BuilderScrollItemController::HintIsPlaying() const { return m_Hint && m_Hint->IsPlaying(); }
bool BuilderScrollItemController::HintIsDragStarted() const { return m_Hint && m_Hint->IsDragStarted(); }
Ref<GridObject> BuilderScrollItemController::HintGridObject() const { return m_Hint ? m_Hint->HintGridObject() : nullptr; }

Ref<BuilderDraggableItemContainer> BuilderScrollItemController::HintItemContainer() const
{
    return m_Hint ? m_Hint->HintItemContainer() : nullptr;
}

void BuilderScrollItemController::StopHint(bool stopTimer)
{
    // With stopTimer false only the hands go away, and the timer goes on towards the next hint.
    if (stopTimer)
        m_HintTimer.Stop();
    if (m_Hint)
        m_Hint->Stop();
    if (m_PainterHint && m_PainterHint->IsPlaying())
        m_PainterHint->Stop();
    StopSwipeHint();
}

void BuilderScrollItemController::StopSwipeHint() const
{
    if (m_SwipeHint && m_SwipeHint->IsStarted())
        m_SwipeHint->StopHint();
}

void BuilderScrollItemController::OnTrayStartScrolling()
{
    StopSwipeHint();
    // The child is busy, so the wait for a hint begins again. A timer that was stopped on purpose
    // stays stopped.
    for (Timer* const timer : {&m_HintTimer, &m_TrayScrollHintTimer})
        if (timer->IsStarted())
            timer->Restart();
}

// By itself

void BuilderScrollItemController::PlayHint()
{
    // The engine hint still comes with two engines on the grid, and no longer with three.
    constexpr int MOST_ENGINES = 2;
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!m_Hint || !builderMode || !GenericFunctions::IsTutorialOver())
        return;
    // Comes before the checks below, so that a turn in which nothing can be shown doesn't end the
    // hints: the next one is already on its way.
    StartHintTimer();
    // One hand at a time.
    if (m_SwipeHint && m_SwipeHint->IsStarted())
        return;
    if (PlayState::Now().m_Mode != eGameMode::BUILD_MODE || TrayState::Now().m_IsHidden || !IsGameSceneOpen())
        return;
    const eTray tray = TrayState::Now().m_Shown;
    if (tray == eTray::TERRAIN)
    {
        const Ref<GridPainter> painter = ToolProvider::GetGridPainter();
        std::vector<Ref<Tile>> tiles = builderMode->GetGridHandler()->GridTiles();
        // Without a painter no tile is left, and then the tray is refreshed instead of a stroke
        // being shown. Otherwise the hand goes from the first tile that can be painted to the
        // last, in the order of the grid.
        std::erase_if(tiles, [&](const Ref<Tile>& tile) { return !painter || !painter->CanPaint(*tile); });
        // Who has chosen a ground that is complete paints in vain.
        if (tiles.empty())
            UpdateTrayForBlueprintMode();
        else
            PlayPainterHint(tiles.front()->Owner()->Position(), tiles.back()->Owner()->Position(), {});
        return;
    }
    // Engines are limited by how many already stand on the grid, blueprint or not. For the other
    // trays a blueprint alone rules this hint out.
    if (tray == eTray::TRAIN ? builderMode->GetTrainController()->NumbreEnginOnGrid() > MOST_ENGINES : builderMode->IsBlueprint())
        return;
    // No hand pulls a toy out here; listeners are pointed to the track tray instead.
    if (tray == eTray::TOY)
        return m_OnTabHint.Raise(eTray::TRACK);

    std::vector<Ref<BuilderDraggableItemContainer>> slots = BuilderItemContainers();
    const float left = m_BeginClippingPoint->Position().x, right = m_EndClippingPoint->Position().x;
    // What remains can be pulled out now and has its middle strictly between the two clipping
    // points, so the hand never starts at a slot beyond the ends of the row.
    std::erase_if(slots,
                  [=](const Ref<BuilderDraggableItemContainer>& slot)
                  {
                      const float x = slot->Owner()->Position().x;
                      return !slot->BuilderItem() || !slot->BuilderItem()->IsItemAvailable() || x <= left || x >= right;
                  });
    const std::optional<Vector3> goal = slots.empty() ? std::nullopt : GetEndPosition();
    if (!goal)
        return;
    Demonstrate(slots[std::size_t(GlobalRandom().Int(0, int(slots.size())))], *goal);
    // The voice speaks once. If another voice is talking, the mark stays unset, and a later hint
    // tries again.
    if (*Global::VOData::DRAG_HINT_PLAYED || VOController::IsPlaying())
        return;
    VOController::PlayVoiceOver("HINT_DRAG_BLOCK");
    *Global::VOData::DRAG_HINT_PLAYED = true;
}

void BuilderScrollItemController::Demonstrate(Ref<BuilderDraggableItemContainer> slot, Vector3 goal)
{
    // The last finger may have pushed the row, and what is in a row that moves can't be pulled out.
    m_ScrollBehaviour->ResetScrollState();
    m_Hint->Play(slot, goal);
}

// Where the hand should let go, or nothing if no fitting place is in sight. Tracks and stunts go
// to tiles, the rest to pieces that already stand there. Needs a current builder mode, which the
// callers check first.
std::optional<Vector3> BuilderScrollItemController::GetEndPosition() const
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    const eTray tray = TrayState::Now().m_Shown;
    const auto seen = [&](const std::vector<Ref<Tile>>& tiles) { return AboveTray(*builderMode, builderMode->GetTileOnScreen(tiles)); };
    if (tray == eTray::TRACK || tray == eTray::STUNT)
    {
        // Where a track could go on; else anywhere.
        if (const auto next = AnyPlaceOf(seen(builderMode->GetEmptyTilesNextToBumpers())))
            return next;
        const std::vector<Ref<Tile>> empty = builderMode->GetEmptyTiles();
        // On a full board a stunt may be led to any tile, but a track gets no goal.
        return AnyPlaceOf(seen(empty.empty() && tray == eTray::STUNT ? builderMode->GetGridHandler()->GridTiles() : empty));
    }
    // With no pieces on the board a ground can still be shown at the middle tile; anything else
    // has nothing to be led to.
    if (builderMode->SnapGridObjects().empty())
        return tray == eTray::TERRAIN ? std::optional(builderMode->GetBuilderCamera()->GetMiddleTilePos()) : std::nullopt;
    std::vector<Ref<GridObject>> pieces = AboveTray(*builderMode, builderMode->GetGridObjectInScreen(builderMode->SnapGridObjects()));
    // An engine is only ever led to a piece that is track.
    if (tray == eTray::TRAIN)
        std::erase_if(pieces, [](const Ref<GridObject>& piece) { return !piece->GetGridComponent<TrackPieceComponent>(); });
    return AnyPlaceOf(pieces);
}

void BuilderScrollItemController::OnTrayScrollHintTimerDone()
{
    // There must be more than what is seen.
    if (PlayState::Now().m_Mode == eGameMode::BUILD_MODE && IsScrollable() && VOController::PlayTraySwipeHint() && m_SwipeHint)
    {
        // StopHint ends a swipe hint too, so it has to come before the new one starts. With false
        // it leaves m_HintTimer running.
        StopHint(false);
        m_SwipeHint->StartLeftHint();
    }
    // Whatever was shown, the next turn is set.
    m_TrayScrollHintTimer.Start(SCROLL_DRAG_HINT_TIME);
}

// For the tutorial

void BuilderScrollItemController::PlayDragHint(const std::string& itemId, int destinationTileIndex, std::function<void()> onDone)
{
    const std::vector<Ref<BuilderDraggableItemContainer>> slots = BuilderItemContainers();
    // Searched from the end: if several slots bear the id, the last one is taken. If none does,
    // the slot is looked up by position, starting from the origin.
    const auto last = std::find_if(slots.rbegin(), slots.rend(), [&](const auto& slot) { return slot->m_ItemId == itemId; });
    if (last == slots.rend())
        PlayDragHint(Vector3(), destinationTileIndex, std::move(onDone));
    else
        PlayDragHintByContainer(*last, destinationTileIndex, std::move(onDone));
}

void BuilderScrollItemController::PlayDragHint(Vector3 approximateContainerPosition, int destinationTileIndex, std::function<void()> onDone)
{
    PlayDragHintByContainer(Cast<BuilderDraggableItemContainer>(GetItemContainerBefore(approximateContainerPosition, {})),
                            destinationTileIndex, std::move(onDone));
}

// Shows the hand from this slot to the tile. When there is no hand, no builder mode, no slot, no
// goal, or the row is scrolling, nothing is played and onDone isn't called, so a caller can't
// count on hearing back.
void BuilderScrollItemController::PlayDragHintByContainer(Ref<BuilderDraggableItemContainer> container, int destinationTileIndex,
                                                          std::function<void()> onDone)
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!m_Hint || !builderMode)
        return;
    StopHint(false);
    if (IsScrolling())
        return;
    // The general goal stands in when the index is negative or its tile isn't on the screen. A
    // tile that is found replaces it, without the check for the lower edge that GetEndPosition
    // makes.
    std::optional<Vector3> goal = GetEndPosition();
    if (destinationTileIndex >= 0)
        for (const Ref<Tile>& tile : builderMode->GetAllTilesOnScreen())
            if (tile->TileIndex() == destinationTileIndex)
                goal = tile->Owner()->Position();
    if (!goal || !container)
        return;
    Demonstrate(container, *goal);
    if (onDone)
        m_Hint->m_OnDone.Add(this, [onDone = std::move(onDone)] { onDone(); });
}

void BuilderScrollItemController::PlayPainterHint(Vector3 start, Vector3 end, std::function<void()> onDone)
{
    const Ref<GridPainter> painter = ToolProvider::GetGridPainter();
    // A stroke isn't demonstrated while the child is already painting. onDone is then dropped.
    if (!m_PainterHint || (painter && painter->IsPainting()))
        return;
    m_PainterHint->Play(start, end);
    if (onDone)
        m_PainterHint->m_OnDone.Add(this, [onDone = std::move(onDone)] { onDone(); });
}

void BuilderScrollItemController::PlayShakeHints()
{
    for (const std::string& id : m_ShakeHintItemPerTrayType[TrayState::Now().m_Shown])
        for (const Ref<BuilderDraggableItemContainer>& slot : BuilderItemContainers())
            if (slot->m_ItemId == id)
                slot->PlayShakeHint();
}

// Engines that come home

// Those that came home while the tray was away sparkle now.
void BuilderScrollItemController::OnEnable()
{
    Super::OnEnable();
    ReturnToTray();
    m_TrayScrollHintTimer.Start(SCROLL_DRAG_HINT_TIME);
}

void BuilderScrollItemController::UpdateReturnToTray(const std::string& engineId)
{
    // Put in the list first, even if the tray is away: ReturnToTray leaves the list alone while
    // the tray is inactive, and OnEnable tries again.
    m_AppearingItem.push_back(engineId);
    ReturnToTray();
}

void BuilderScrollItemController::ReturnToTray()
{
    if (!Owner()->IsActive() || m_AppearingItem.empty())
        return;
    // Emptied before anything is told, so a listener that brings another engine home in the
    // meantime starts a new list, and no engine is greeted twice.
    const std::vector<std::string> engines = std::exchange(m_AppearingItem, {});
    // Among the engines each gets its sparkles at once. In another tray their pictures aren't
    // there, so listeners are told who came.
    if (TrayState::Now().m_Shown == eTray::TRAIN)
        for (const std::string& engine : engines)
            Sparkle(engine);
    else
        m_OnEnginesReturned.Raise(engines);
}

void BuilderScrollItemController::Sparkle(const std::string& engineId)
{
    // Also keeps the remainder below from dividing by zero.
    if (m_AppearingParticles.empty())
        return;
    // Taken in turn: with three of them, the fourth engine gets the first again, which leaves the
    // picture it was on.
    const Ref<ParticleSystem> sparkles = m_AppearingParticles[m_NbParticleStarted++ % m_AppearingParticles.size()];
    const Ref<ScrollDataItem> entry = m_ScrollData->GetScrollDataItemItemByItemId(engineId);
    if (!entry || !entry->m_ToBeDisplayed || !sparkles)
        return;
    // Hung below the picture, the sparkles scroll along with it; the zero position then centres
    // them on it.
    sparkles->Owner()->AttachKeepingWorld(entry->m_ToBeDisplayed);
    sparkles->Owner()->SetLocalPosition({});
    // Those of an engine that was pushed out of sight are hidden with it.
    sparkles->Owner()->SetActive(true);
    sparkles->Play();
}

// The sparkles hang below pictures, which ClearData destroys. They must be fetched back to the
// tray before that, or they would be destroyed along with them.
void BuilderScrollItemController::ResetParticlesParents()
{
    for (const Ref<ParticleSystem>& sparkles : m_AppearingParticles)
        if (sparkles)
        {
            sparkles->Owner()->AttachKeepingWorld(Owner());
            sparkles->StopAndClear();
        }
}

// All of them, one by one

void BuilderScrollItemController::PlayItemShowcaseAnimation(std::function<void()> onDone)
{
    // An empty onDone keeps the one that was given before, so starting again without one doesn't
    // lose it.
    if (onDone)
        m_OnScrollerItemShowcaseAnimationDone = std::move(onDone);
    // The former run ends first; two at once would both change the scale of the same pictures.
    m_Showcase.Stop();
    m_Showcase = StartStoppableRoutine(this, StartItemShowcaseAnimation());
}

void BuilderScrollItemController::SetupItemShowcaseAnimation() const
{
    for (const Ref<BuilderDraggableItemContainer>& slot : BuilderItemContainers())
        if (slot->Item())
            slot->Item()->SetLocalScale({});
}

Routine BuilderScrollItemController::StartItemShowcaseAnimation()
{
    constexpr float GROWTH = 0.3f, SWING = 0.6f, PAUSE = 0.35f;
    {
        // Lives as long as the inner block, so it is gone before onDone is called.
        const TouchHold hold("tray");
        // All shrink to nothing before the first pause, so none is seen before its turn.
        SetupItemShowcaseAnimation();
        for (const Ref<BuilderDraggableItemContainer>& slot : BuilderItemContainers())
        {
            // The slots were listed before the first pause, and one may have gone since, so each
            // is checked on its turn.
            if (const Ref<SceneObject> item = slot ? slot->Item() : nullptr)
                Sequence()
                    .Append(ScaleTo(item, 1, GROWTH).Ease(eEase::OUT_QUAD))
                    .Append(PunchScale(item, {0.5f, 0.5f, 0.5f}, SWING, 5, 0.1f));
            // Growing and swinging take 0.9 seconds, but the next picture starts after 0.35, so up
            // to three move at once. Eight slots take 2.8 seconds, and onDone comes while the last
            // one still swings.
            co_yield PausableWaitForSeconds(PAUSE);
        }
    }
    // Taken out before the call, so it runs once, and may itself start another showcase with a new
    // onDone.
    if (const auto onDone = std::exchange(m_OnScrollerItemShowcaseAnimationDone, {}))
        onDone();
}

// A tray that goes meanwhile comes back with all that lies in it.
void BuilderScrollItemController::OnDisable()
{
    Super::OnDisable();
    if (m_Showcase.IsOver())
        return;
    // Stopped first, or the routine could go on changing the sizes that are put right below. Its
    // onDone isn't called; it stays stored for the next showcase, unless a new one replaces it.
    m_Showcase.Stop();
    for (const Ref<BuilderDraggableItemContainer>& slot : BuilderItemContainers())
        if (slot->Item())
            slot->Item()->SetLocalScale({1, 1, 1});
}
}
