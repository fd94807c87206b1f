/*
 * Turns touches on the board into strokes of the chosen ground. StartPainting loads one object of
 * that ground as a template and switches the painter on; touches then run through Stroke and
 * DrawAlong to CheckForDraw, which looks for a tile and hands it to Draw. Draw picks one of three
 * ways: a preview for the tutorial's hand, a blueprint's wanted ground, or a free change of
 * ground. The hand enters through its own OnHint methods, and any real finger first removes what
 * the hand has laid. Whether the painter is on is kept in PlayState, while m_IsPainting tells of a
 * stroke on the board.
 */
#include "game/builder/painter/GridPainter.h"

#include "audio/AudioManager.h"
#include "audio/LoopingSFXHelper.h"
#include "core/extensions/FixedMap.h"
#include "engine/physics/Physics.h"
#include "engine/tween/Motions.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/painter/GridPainterTouchEffect.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/reports/InGameTelemetry.h"

namespace game
{
ENGINE_FIELDS(GridPainter, m_Collider, m_SourceContainer, m_TouchEffect)

namespace
{
// What each ground sounds like under the finger: clips that end in _START, _LOOP and _END. Others are painted silently.
constexpr auto TERRAIN_CREATION_SFXS = MakeFixedMap<eTerrainType, const char*>({
    {eTerrainType::WATER, "QVBX_Builder_WaterTile"},
    {eTerrainType::SHORT_GREEN_GRASS, "QVBX_Builder_GrassTile"},
    {eTerrainType::LONG_DARK_GRASS, "QVBX_Builder_GrassTile"},
    {eTerrainType::WHITE_SNOW, "QVBX_Builder_SnowTile"},
    {eTerrainType::ICE, "QVBX_Builder_IceTile"},
    {eTerrainType::DEAD_LEAVES, "QVBX_Builder_LeavesTile"},
    {eTerrainType::GREEN_SWAMP, "QVBX_Builder_SwampTile"},
    {eTerrainType::WASTELAND, "QVBX_Builder_SandTile"},
    {eTerrainType::LAVA, "QVBX_Builder_LavaTile"},
    {eTerrainType::COBBLESTONE, "QVBX_Builder_CobblestoneTile"},
    {eTerrainType::ASPHALT, "QVBX_Builder_AsphaltTile"},
    {eTerrainType::SAND, "QVBX_Builder_SandTile"},
    {eTerrainType::BEACH_WATER, "QVBX_Builder_WaterTile"},
    {eTerrainType::FANTASY_GRASS, "QVBX_Builder_MagicGrass"},
    {eTerrainType::MAGICAL_WATER, "QVBX_Builder_MagicWater"},
    {eTerrainType::CONFETTI_ASPHALT, "QVBX_Builder_ConfettiAsphalt"},
    {eTerrainType::BOARDWALK, "QVBX_Builder_Boardwalk"},
});
// The template waits here, out of sight, until it is copied.
constexpr Vector3 FAR_AWAY{-1000, 0, 0};

Ref<TerrainComponent> GroundOf(Ref<GridObject> object) { return object ? object->GetTerrainComponent() : nullptr; }

// Unlike GroundOf, this asks for the ground on one tile, which matters for objects that cover
// several.
Ref<TerrainComponent> GroundOn(const Tile& tile, Ref<GridObject> object) { return object ? object->GetTerrainOn(tile) : nullptr; }

// Of each tile, or only of the one at a place.
void ShowGround(Ref<TerrainComponent> ground, bool isShown, const Tile* tile = nullptr)
{
    // The parts of a large object are told apart by place: a part belongs to the tile whose
    // position it shares exactly.
    if (const auto large = Cast<MultiTerrainComponent>(ground))
    {
        for (const Ref<TerrainComponent>& part : large->Terrains())
            if (part && (!tile || part->Owner()->Position() == tile->Owner()->Position()))
                part->ShowVisual(isShown);
    }
    else if (ground)
        ground->ShowVisual(isShown);
}
}

void GridPainter::OnStart()
{
    if (m_TouchEffect)
        m_TouchEffect->StopEffect();
}

void GridPainter::OnDestroy()
{
    CleanUp();
    PlayState::Now().m_IsPainting = false;
    // Another painter may have registered itself in the meantime, and must stay registered.
    if (ToolProvider::GetGridPainter() == Ref<GridPainter>(this))
        ToolProvider::SetGridPainter(nullptr);
}

void GridPainter::Initialize(Ref<Board> board)
{
    m_TouchComponent.GetTouchHandler().m_HandleMultipleTouch = true;
    m_TouchComponent.RegisterTouchComponent();
    // Has to come before the board changes, because the previews are kept by tile index and those
    // indices belong to the old board.
    RemoveHintTerrains();
    m_Board = board;
    // The painter that was registered before gives up its touches and its listeners, so that two
    // don't answer the same finger.
    if (const Ref<GridPainter> previous = ToolProvider::GetGridPainter(); previous && previous != Ref(this))
        previous->CleanUp();
    ToolProvider::SetGridPainter(this);
    m_IsPaitingHint = false;
}

void GridPainter::CleanUp()
{
    m_TouchComponent.UnregisterTouchComponent();
    RemoveHintTerrains();
    // Listeners are dropped here, so whoever still wants to hear has to subscribe again.
    m_OnPaintingStarted.Clear();
    m_OnPaintingStopped.Clear();
    m_OnPaintingObjectChanged.Clear();
}

// The chosen ground

void GridPainter::StartPainting(const std::string& itemID, bool)
{
    // This is called again and again with the same id, so loading happens only on a change. The id
    // is remembered before loading: a ground that can't be loaded is reported once and not in
    // every frame.
    if (itemID != m_PaitingObjectId)
    {
        m_PaitingObjectId = itemID;
        DropPaintedGridObject();
        m_PaintedGridObject =
            BuilderItemLoader::LoadGridObject(itemID, CollectionData::GetTemplatePathFromTrayType(eGridObjectType::TERRAIN), true);
        if (!m_PaintedGridObject)
            LogError("There is no ground \"" + itemID + "\" to paint with");
        else
        {
            m_PaintedGridObject->SetBoard(m_Board);
            // The place is set first and kept while attaching, so the template stays far away
            // wherever its container is.
            m_PaintedGridObject->Owner()->SetPosition(FAR_AWAY);
            m_PaintedGridObject->Owner()->AttachKeepingWorld(m_SourceContainer);
        }
        if (m_TouchEffect)
            m_TouchEffect->UpdateEffect(itemID);
        m_OnPaintingObjectChanged.Raise();
        if (m_Board)
            m_Board->UpdateStorePackDatas();
    }
    // Outside the check on purpose: when ActivatePainter refuses during a gear sequence, a later
    // call with the same id still switches the painter on.
    ActivatePainter(bool(m_PaintedGridObject));
}

void GridPainter::StopPainting()
{
    ActivatePainter(false);
    DropPaintedGridObject();
    // Without this, choosing the same ground again would look like no change, and no template
    // would be loaded.
    m_PaitingObjectId.clear();
    if (m_TouchEffect)
        m_TouchEffect->StopEffect();
}

void GridPainter::DropPaintedGridObject()
{
    // The member is empty before the object goes, and a second call finds nothing to destroy.
    if (const Ref<GridObject> painted = std::exchange(m_PaintedGridObject, nullptr))
        DestroyNow(painted->Owner());
}

// Switching on is refused during a gear sequence, switching off never is. The sound is stopped
// before the state is written, as the check needs the old state. Switching on doesn't begin a
// stroke, but switching off ends one.
void GridPainter::ActivatePainter(bool isActive)
{
    if (isActive && Global::GearPayoffHelper::IsPlayingGearCollectionSequence())
        return;
    // The finger may still be down, and rest.
    if (IsPainterActive() && !isActive)
        StopPaintingSound();
    PlayState::Now().m_IsPainting = isActive;
    m_IsPainting = m_IsPainting && isActive;
    if (m_Collider)
        m_Collider->SetEnabled(isActive);
}

// The hand that shows how

void GridPainter::OnHintTouchStarted(const TouchEvent& event)
{
    // Set before drawing, because Draw decides by this flag whether the tile gets a preview or a
    // real change.
    m_IsPaitingHint = true;
    if (IsPainterActive() && !Global::GearPayoffHelper::IsPlayingGearCollectionSequence() && CheckForDraw(event.m_Position))
        m_IsPainting = true;
}

void GridPainter::OnHintTouchMoved(const TouchEvent& event)
{
    m_IsPaitingHint = true;
    // The hand's position is used as it is, without BrushOffset.
    if (IsPainterActive())
        DrawAlong(event.m_Position, event.m_Delta);
    StopPaintingSound();
}

void GridPainter::OnHintTouchEnded(const TouchEvent&)
{
    // A finger has interrupted it, and paints.
    if (!m_IsPaitingHint)
        return;
    StopHint();
    StopPaintingSound();
    m_IsPainting = false;
}

// Also puts back the ground that the previews had hidden. Each touch handler of a real finger
// calls it, so a finger takes over from the hand at once.
void GridPainter::StopHint()
{
    m_IsPaitingHint = false;
    RemoveHintTerrains();
}

// Fingers

// A pixel of a tablet is twice as large, and the tabs lie close before its board: a stroke of the nearest row has to begin above them.
Vector2 GridPainter::BrushOffset() { return Global::Device::HasTabletLayout() ? NON_HINT_PAINTER_OFFSET / 2 : NON_HINT_PAINTER_OFFSET; }

bool GridPainter::OnTouchBegan(const TouchEvent& event)
{
    if (!IsPainterActive() || Global::GearPayoffHelper::IsPlayingGearCollectionSequence())
        return false;
    // Comes before the stroke: with the flag still set, Draw would lay only previews, and the
    // hidden ground has to be back before it is swapped.
    StopHint();
    const Vector2 brush = event.m_Position + BrushOffset();
    // Without a way there is a single step, right at the brush.
    Stroke(brush, {});
    // The last place of a blueprint has ended the painting.
    if (!IsPainterActive())
        return true;
    if (m_TouchEffect)
        m_TouchEffect->ActivateEffect({brush.x, brush.y, 0});
    PlayPaintingSound();
    return true;
}

void GridPainter::OnTouchMoved(const TouchEvent& event)
{
    StopHint();
    const Vector2 brush = event.m_Position + BrushOffset();
    if (IsPainterActive())
        Stroke(brush, event.m_Delta);
    // Asked a second time, because the stroke itself can lead to the painter being switched off.
    if (!IsPainterActive())
        StopPaintingSound();
    else if (m_TouchEffect)
        m_TouchEffect->MoveEffect({brush.x, brush.y, 0});
}

void GridPainter::OnTouchEnded(const TouchEvent& event)
{
    StopHint();
    StopPaintingSound();
    // A stroke also ends when a tap on a tab has put the brush away. Elsewhere nobody waits for that.
    if (!IsPainterActive() && PlayState::Now().m_Mode != eGameMode::BUILD_MODE)
        return;
    // As long as another finger is down, the board stays below it.
    m_IsPainting = IsPainterActive() && m_TouchComponent.GetTouchHandler().m_claimedTouches.size() > 1;
    // Listeners that ask IsPainting now learn whether another finger goes on. Afterwards the flag
    // is cleared in any case; the next move of that finger sets it again through Stroke.
    m_OnPaintingStopped.Raise();
    m_IsPainting = false;
    if (m_TouchEffect && IsPainterActive())
    {
        m_TouchEffect->MoveEffect({event.m_Position.x, event.m_Position.y, 0});
        m_TouchEffect->StopEffect();
    }
}

// The board stays below the brush from the first tile on.
void GridPainter::Stroke(Vector2 brush, Vector2 way)
{
    // The flag is up while tiles are drawn and falls back only when no tile was found. After a
    // success it isn't written again, so a painter that was switched off during the stroke stays
    // off. The started event is raised for every stroke that finds a tile, not just for the first
    // one of a touch.
    const bool wasPainting = std::exchange(m_IsPainting, true);
    if (DrawAlong(brush, way))
        m_OnPaintingStarted.Raise();
    else
        m_IsPainting = wasPainting;
}

void GridPainter::PlayPaintingSound()
{
    // A ground without clips stays silent, and a second finger doesn't start the loop again. For
    // WATER the clips are QVBX_Builder_WaterTile_START, _LOOP and _END.
    const Ref<TerrainComponent> ground = GroundOf(m_PaintedGridObject);
    if (!ground || !TERRAIN_CREATION_SFXS.contains(ground->TerrainType()) ||
        AudioManager::Instance()->IsLoopingSFXPlaying(PAINTER_SFX_LOOP_TAG))
        return;
    const std::string stem = TERRAIN_CREATION_SFXS.at(ground->TerrainType());
    LoopingSFXHelper{stem + "_START", stem + "_LOOP", stem + "_END", PAINTER_SFX_LOOP_TAG}.PlayLoopingSFX(true);
}

void GridPainter::StopPaintingSound()
{
    if (!AudioManager::IsInstanceNull() && AudioManager::Instance()->IsLoopingSFXPlaying(PAINTER_SFX_LOOP_TAG))
        AudioManager::Instance()->StopLoopingSFX(PAINTER_SFX_LOOP_TAG, false);
}

// Painting

Ref<Tile> GridPainter::TileAt(Vector2 position) const
{
    // Sends a ray from the builder's camera through the pixel, against the painter's layer only,
    // and asks the grid which tile lies at the point it hits. Without a camera or a hit there is
    // no tile. The board must be set; CheckForDraw sees to that.
    const Ref<BuilderCamera> builderCamera = m_Board->Part<BuilderCamera>();
    const Ref<Camera> camera = builderCamera ? builderCamera->GetCamera() : nullptr;
    const auto hit =
        camera ? Physics::RayCast(camera->ScreenRay({position.x, position.y, 0}), INFINITY, LayerMask({PAINTER_LAYER_ID})) : std::nullopt;
    return hit ? m_Board->GetGridHandler()->GetTileFromWorldPosition(hit->m_Point) : nullptr;
}

// Where the brush finds nothing to paint, something close to it is meant.
Ref<Tile> GridPainter::FindTile(Vector2 brush) const
{
    // On an ordinary board CanPaint accepts each tile once a ground is loaded, so the search below
    // is for a brush beside the board. In a blueprint it also starts when the brush is over a tile
    // that doesn't want this ground. The hand gets exactly the tile it points at, or none.
    const Ref<Tile> tile = TileAt(brush);
    if (m_IsPaitingHint || (tile && CanPaint(*tile)))
        return tile;
    const Vector2 finger = brush - BrushOffset();
    // A blueprint wants this ground in few places: the child points at one.
    if (m_Board->IsBlueprint())
    {
        const Ref<Tile> touched = TileAt(finger);
        return touched && CanPaint(*touched) ? touched : tile;
    }
    // Along two edges the finger is on the board and the brush beside it.
    for (const Vector2 nearby : {Vector2{finger.x, brush.y}, {brush.x, finger.y}, finger})
        if (const Ref<Tile> next = TileAt(nearby))
            return next;
    return {};
}

bool GridPainter::CheckForDraw(Vector2 brush) { return m_Board && Draw(FindTile(brush)); }

bool GridPainter::Draw(Ref<Tile> tile)
{
    // Checked for each step of a stroke, since the template may be dropped between two of them.
    // True means that there was a tile to work on, not that its ground has changed.
    if (!tile || !GroundOf(m_PaintedGridObject))
        return false;
    if (m_IsPaitingHint)
        DrawHintTerrain(tile);
    else if (m_Board->IsBlueprint())
        DrawBlueprintTerrain(tile);
    else
        DrawTerrain(tile);
    return true;
}

// A quick finger leaves no gaps.
bool GridPainter::DrawAlong(Vector2 brush, Vector2 way)
{
    // In pixels; no tile is smaller on the screen.
    constexpr float STEP = 30;
    // A way of 100 pixels gives 1 + 3 = 4 steps, at 75, 50 and 25 pixels before the brush and then
    // at the brush itself. The point where the way began is left out, as the previous event ended
    // there.
    const int steps = 1 + int(way.Length() / STEP);
    bool hasPainted = false;
    for (int left = steps - 1; left >= 0; --left)
        hasPainted |= CheckForDraw(brush - way * (float(left) / float(steps)));
    return hasPainted;
}

// Needs a template that has a ground; callers check this first.
eTerrainType GridPainter::PaintedType() const { return m_PaintedGridObject->GetTerrainComponent()->TerrainType(); }

Ref<GridObject> GridPainter::MakeClone(const Tile& tile) const
{
    const Ref<GridObject> clone = m_PaintedGridObject->GetClone();
    // SnapToGrid isn't told a tile, so the copy has to be in its place before it is called.
    clone->Owner()->SetPosition(tile.Owner()->Position());
    return clone;
}

void GridPainter::DrawTerrain(Ref<Tile> tile)
{
    const Ref<GridObject> snapped = tile->SnappedObject();
    if (!snapped)
    {
        MakeClone(*tile)->SnapToGrid(false, false);
        return;
    }
    // An object without ground on this tile is left alone. So is ground of the same type, which
    // lets a finger rest on a tile or cross it repeatedly without making new copies.
    const Ref<TerrainComponent> present = GroundOn(*tile, snapped);
    if (!present || present->TerrainType() == PaintedType())
        return;
    MakeClone(*tile)->DoTerrainSwap(snapped);
    InGameTelemetry::OnTerrainEdited();
    // After the swap, because the toys take their height from the new ground.
    RepositionRoamingObjects(tile);
}

bool GridPainter::CanPaint(const Tile& tile) const
{
    if (!GroundOf(m_PaintedGridObject))
        return false;
    if (!m_Board->IsBlueprint())
        return true;
    // The ghost tells which ground the blueprint wants here. A tile that already holds a plain
    // piece of terrain is refused, whatever its type.
    const Ref<TerrainComponent> wanted = GroundOn(tile, tile.GhostObject());
    const Ref<GridObject> snapped = tile.SnappedObject();
    if (!wanted || wanted->TerrainType() != PaintedType() || (snapped && snapped->GridObjectType() == eGridObjectType::TERRAIN))
        return false;
    const Ref<TerrainComponent> present = GroundOn(tile, snapped);
    // What is left is an empty tile or another kind of object. It can be painted as long as its
    // own ground is missing, inactive or of another type.
    return !present || !present->Owner()->IsActive() || present->TerrainType() != PaintedType();
}

void GridPainter::DrawBlueprintTerrain(Ref<Tile> tile)
{
    if (!CanPaint(*tile))
        return;
    if (!tile->SnappedObject())
    {
        MakeClone(*tile)->SnapToGrid(false, false);
        return;
    }
    MakeClone(*tile)->DoTerrainSwap(tile->SnappedObject());
    // Raised for a swap only; the branch for an empty tile returns before it.
    m_Board->m_OnBlueprintTried.Raise();
}

// Toys swim in water, and stand on snow.
void GridPainter::RepositionRoamingObjects(Ref<Tile> tile)
{
    const Ref<TerrainComponent> ground = GroundOn(*tile, tile->SnappedObject());
    if (!ground || !ground->ObjectAnchor())
        return;
    const Ref<GridHandler> handler = m_Board->GetGridHandler();
    for (const Ref<GridObject>& toy : m_Board->FreeGridObjects())
        if (toy && handler->GetTileFromWorldPosition(toy->Owner()->Position()) == tile)
        {
            const Ref<SceneObject> parent = toy->Owner()->Parent();
            const Vector3 place = ground->ObjectAnchor()->Position();
            // The movement is in the parent's space, so the height of the anchor is converted
            // first. Without a parent both spaces are the same.
            MoveLocalTo(toy->Owner(), eAlong::Y, parent ? parent->ToLocal(place).y : place.y, ROAMING_OBJECT_ANIMATION_DURATION);
        }
}

// The hint

void GridPainter::DrawHintTerrain(Ref<Tile> tile)
{
    // One preview for each tile is enough: a second would replace the first in the map, and that
    // copy would never be removed.
    if (m_HintTileIndexToGridObjects.contains(tile->TileIndex()) || !CanPaint(*tile))
        return;
    // The copy is only laid on the tile and never snapped, so the tile keeps its own object. The
    // ground below is hidden meanwhile: that of the object there or, in a blueprint without one,
    // that of the ghost.
    const Ref<GridObject> clone = m_PaintedGridObject->GetClone();
    clone->Owner()->SetPosition(tile->AttachedObjectsAnchor()->Position());
    const Ref<TerrainComponent> present = GroundOf(tile->SnappedObject());
    ShowGround(present || !m_Board->IsBlueprint() ? present : GroundOf(tile->GhostObject()), false, &*tile);
    m_HintTileIndexToGridObjects[tile->TileIndex()] = clone;
}

void GridPainter::RemoveHintTerrains()
{
    // The map is emptied first, so a repeated call does nothing.
    const auto painted = std::exchange(m_HintTileIndexToGridObjects, {});
    for (const auto& [tileIndex, clone] : painted)
    {
        if (const Ref<Tile> tile = m_Board ? m_Board->GetTileByIndex(tileIndex) : nullptr)
        {
            // The same choice as in DrawHintTerrain, made anew. It finds the ground that was
            // hidden only as long as the tile's object hasn't been exchanged in between. Without a
            // board the copies are still destroyed.
            const Ref<TerrainComponent> present = GroundOf(tile->SnappedObject());
            ShowGround(present || !m_Board->IsBlueprint() ? present : GroundOf(tile->GhostObject()), true, &*tile);
        }
        if (clone)
            Destroy(clone->Owner());
    }
}
}
