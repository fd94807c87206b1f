/*
 * Keeps the pieces of a board in two lists, one for those that snap to the grid and one for the
 * free ones, and tells listeners once a list has changed. A piece that can't stay leaves its list
 * first and is destroyed when its fall or jiggle has ended. A toy is matched against the ghosts
 * among the free pieces: the ghost turns real, and the toy in hand goes. Packs are counted anew
 * from the snapped pieces at each update.
 */
#include "game/grid/pieces/PieceBoard.h"

#include "audio/PlaySound.h"
#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/EnumExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "game/reports/InGameTelemetry.h"
#include "persistence/configuration/PackDefinition.h"

namespace game
{
ENGINE_FIELDS(PieceBoard)

namespace
{
constexpr const char* BLUEPRINT_PAYOFF_PARTICLES_PATH = "Prefabs/Blueprint/GridObjectPlacementPayoff";
// Where the particles wait.
constexpr Vector3 FAR_AWAY{50000, 0, 0};
// All have it, so it makes no world.
constexpr const char* STARTER_PACK = "DEFAULT_TERRAINS_AND_TRACKS";

constexpr Vector3 FALL{0, -10, 0};
constexpr float FALL_SECONDS = 1, FALL_FROM_GHOST_SECONDS = 0.6f;
constexpr float JIGGLE_OFFSET_Y = 0.2f;

// The world that a piece comes from. Empty for those that belong to none.
std::string PackOf(GridObject& piece)
{
    // Grounds are looked up by terrain type, everything else by object ID. A ground without its
    // component gives an empty name, and so does a piece without a pack.
    if (piece.GridObjectType() == eGridObjectType::TERRAIN)
    {
        const Ref<TerrainComponent> terrain = piece.GetTerrainComponent();
        return terrain ? GetValue(Global::BuilderModeSaveData::TERRAIN_TYPES_TO_PACKS, terrain->TerrainType(), "") : "";
    }
    const auto pack = PackDefinition::Instance()->GetPackForItem(AssetNameToEnum(piece.ObjectID()));
    return pack && pack->Name != STARTER_PACK ? pack->Name : "";
}

std::size_t CountOf(const std::vector<Ref<GridObject>>& pieces, eGridObjectType type)
{
    return std::ranges::count_if(pieces, [type](const Ref<GridObject>& piece) { return piece && piece->GridObjectType() == type; });
}
}

// Pieces come and go

void PieceBoard::OnGridObjectAttachedToGrid(Ref<GridObject> gridObject)
{
    // RemoveGridObjectFromList asks the same question to find the list again, so the answer must
    // not change while the piece is listed.
    if (gridObject->IsSnappingToGrid())
        m_SnapGridObjects.push_back(gridObject);
    else
        AddIfNewAndValid(m_FreeGridObjects, gridObject);
    OnPiecesChanged();
    m_OnGridObjectAttached.Raise(gridObject);
}

void PieceBoard::RemoveGridObjectFromList(Ref<GridObject> gridObject, bool)
{
    if (gridObject->IsSnappingToGrid())
        RemoveIfExists(m_SnapGridObjects, gridObject);
    else
        RemoveFreeGridObjectFromList(gridObject);
    OnPiecesChanged();
    m_OnGridObjectRemoved.Raise(gridObject);
}

bool PieceBoard::CheckGridObjectCount(eGridObjectType type, int objectNumber) const
{
    // Compared as int, because next to an unsigned sum a negative objectNumber would turn into a
    // huge one.
    return int(CountOf(m_SnapGridObjects, type) + CountOf(m_FreeGridObjects, type)) >= objectNumber;
}

// Those that can't stay

void PieceBoard::OnGridObjectOutsideOfGrid(Ref<GridObject> gridObject)
{
    if (!gridObject)
        return;
    // It leaves the list before it moves, so a piece that is still falling or jiggling no longer
    // counts in CheckGridObjectCount.
    RemoveGridObjectFromList(gridObject, true);
    // Outside a blueprint no tile is looked up, so the piece falls. In a blueprint a toy jiggles
    // only above ground that is shown; for other types a tile is enough.
    const Ref<Tile> tile = IsBlueprint() ? m_GridHandler->GetTileFromWorldPosition(gridObject->Owner()->Position()) : nullptr;
    if (tile && (gridObject->GridObjectType() != eGridObjectType::TOY || IsOverShownGround(tile)))
        GridObjectJiggle(gridObject);
    else
        GridObjectFall(gridObject);
}

bool PieceBoard::IsOverShownGround(Ref<Tile> tile)
{
    const Ref<GridObject> piece = tile->SnappedObject();
    const Ref<TerrainComponent> ground = piece ? piece->GetTerrainOn(*tile) : nullptr;
    return ground && ground->Owner()->IsActive();
}

void PieceBoard::GridObjectFall(Ref<GridObject> gridObject)
{
    const Ref<Tile> tile = gridObject->AssociatedTile();
    MoveBy(gridObject->Owner(), FALL, tile && tile->IsInGhostState() ? FALL_FROM_GHOST_SECONDS : FALL_SECONDS)
        .Ease(eEase::IN_QUAD)
        .OnComplete(gridObject, &GridObject::DestroyGridObject);
}

void PieceBoard::GridObjectJiggle(Ref<GridObject> gridObject)
{
    const Ref<SceneObject> object = gridObject->Owner();
    object->SetPosition(object->Position() + Vector3{0, JIGGLE_OFFSET_Y, 0});
    const auto lean = [&](float degrees, float seconds, eEase ease) { return TurnWorldBy(object, {0, 0, degrees}, seconds).Ease(ease); };
    // The turns add up: it goes to 15, -15, 15 and back to 0 degrees in 0.6 seconds. Then it
    // shrinks for 0.2 seconds, and after that it is destroyed.
    Sequence()
        .Append(lean(15, 0.1f, eEase::LINEAR))
        .Append(lean(-30, 0.2f, eEase::OUT_QUAD))
        .Append(lean(30, 0.2f, eEase::OUT_QUAD))
        .Append(lean(-15, 0.1f, eEase::OUT_QUAD))
        .Append(ScaleTo(object, 0, 0.2f))
        .OnComplete(gridObject, &GridObject::DestroyGridObject);
    PlaySound("QVBX_BP_WrongPiece");
    InGameTelemetry::OnPieceMissplaced();
}

// Those that were missing

bool PieceBoard::CheckToyPlacement(Ref<GridObject> toy, bool playPlacementParticles)
{
    constexpr float MINIMUM_TOY_DISTANCE = 1.5f;
    const Vector3 place = toy->Owner()->Position();
    Ref<GridObject> nearest;
    // Starts at the limit and shrinks with each nearer ghost: ghosts at 1.2 and 0.8 take it from
    // 1.5 to 1.2 to 0.8. One at exactly 1.5 is too far, and of two equally near the first in the
    // list wins.
    float least = MINIMUM_TOY_DISTANCE;
    for (const Ref<GridObject>& ghost : m_FreeGridObjects)
        if (ghost && ghost != toy && ghost->IsInGhostState() && ghost->ObjectID() == toy->ObjectID())
            if (const float distance = Vector3::Distance(ghost->Owner()->Position(), place); distance < least)
                nearest = ghost, least = distance;
    if (nearest)
    {
        nearest->RemoveGhostState();
        if (playPlacementParticles)
            PlayPlacementParticles(*nearest);
    }
    // The toy goes in both cases. If a ghost was found, that one already stands in the right
    // place.
    toy->StartDeletionProcess(bool(nearest), false);
    return bool(nearest);
}

Ref<ParticleSystem> PieceBoard::BlueprintGridObjectPlacementParticleSystem()
{
    // Made at first use and then kept, so later placements only move it and play it again.
    if (!m_BlueprintPayoffParticleSystem)
    {
        m_BlueprintPayoffParticleSystem = Instantiate(Load<ParticleSystem>(BLUEPRINT_PAYOFF_PARTICLES_PATH), Owner());
        m_BlueprintPayoffParticleSystem->Owner()->SetPosition(FAR_AWAY);
    }
    return m_BlueprintPayoffParticleSystem;
}

void PieceBoard::PlayPlacementParticles(const GridObject& piece)
{
    const Ref<ParticleSystem> particles = BlueprintGridObjectPlacementParticleSystem();
    particles->Owner()->SetPosition(piece.Owner()->Position() + Vector3{0, 0.5f, 0});
    particles->Play();
}

// The world that they make

void PieceBoard::UpdateStorePackDatas()
{
    m_StorePackDatas.clear();
    for (const Ref<GridObject>& piece : m_SnapGridObjects)
    {
        const std::string pack = piece ? PackOf(*piece) : "";
        if (pack.empty())
            continue;
        // Packs keep the order in which they first appear: pieces from A, B and A give A with 2
        // and B with 1.
        const auto known = std::ranges::find(m_StorePackDatas, pack, &StorePackData::m_PackName);
        if (known == m_StorePackDatas.end())
            m_StorePackDatas.push_back({pack, 1});
        else
            ++known->m_ItemsOnGrid;
    }
    m_OnStoreDataUpdated.Raise();
}
}
