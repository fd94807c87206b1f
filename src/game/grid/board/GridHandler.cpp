#include "game/grid/board/GridHandler.h"

#include "engine/physics/Physics.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/board/Tile.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(GridHandler, m_Grid, m_ActivateOnAwake, m_CanBeTouched, m_GridColliderHeight, m_BuildCamera)

namespace
{
// What is carried hangs so high above the board; a little more is a matter of rounding.
constexpr float CARRIED_HEIGHT = 0.5f, ROUNDING = 0.0001f;
}

void GridHandler::OnCreate() { Setup(); }

void GridHandler::OnDestroy() { m_TouchComponent.UnregisterTouchComponent(); }

void GridHandler::Setup()
{
    m_Grid->Initialize();
    if (!m_ActivateOnAwake)
        return;
    MakeCollider();
    ActivateGridHandler();
}

void GridHandler::MakeCollider()
{
    if (!m_BuildCamera)
        m_BuildCamera = CameraManager::Instance()->MainCamera();
    DestroyNow(m_BoxCollider);
    m_TouchComponent.UnregisterTouchComponent();
    if (!m_CanBeTouched)
        return;

    const float width = m_Grid->GridWidth(), depth = m_Grid->GridDepth();
    const Vector3 tile = m_Grid->ReferenceTileSize(), distance = m_Grid->Owner()->Position() - Owner()->Position();
    m_BoxCollider = Owner()->AddComponent<BoxCollider>();
    m_BoxCollider->SetSize({width, m_GridColliderHeight, depth});
    // From half a tile before the middle of the first tile to half a tile behind that of the last.
    m_BoxCollider->SetCentre({distance.x + (width - tile.x) / 2, 0, distance.z + (depth - tile.z) / 2});
    Owner()->SetLayer(LayerNumber(GRID_LAYER_ID));
    // The pieces have the same priority. The nearest to the camera is asked first, so they come before the board.
    m_TouchComponent.RegisterTouchComponent();
}

const std::vector<Ref<Tile>>& GridHandler::GridTiles() const { return m_Grid->TileList(); }

bool GridHandler::IsPointWithinGridBound(Vector3 position, bool ignoreYDimension) const
{
    // Pieces of a board that has been cleared are there until the end of the frame.
    if (!m_BoxCollider || GridTiles().empty())
        return false;
    if (ignoreYDimension)
        position.y = Owner()->Position().y + m_BoxCollider->Centre().y;
    if (position.y > CARRIED_HEIGHT && position.y < CARRIED_HEIGHT + ROUNDING)
        position.y = CARRIED_HEIGHT;
    if (!m_BoxCollider->WorldBounds().Contains(position))
        return false;
    // A turned board doesn't fill its bounds.
    const Vector3 place = Owner()->ToLocal(position) - m_BoxCollider->Centre(), half = m_BoxCollider->Size() / 2;
    return std::abs(place.x) < half.x + ROUNDING && std::abs(place.z) < half.z + ROUNDING;
}

// From 1 on. What lies on the line between two tiles belongs to the lower one.
std::array<int, 2> GridHandler::FindColumnAndRow(Vector3 position) const
{
    const Vector3 tile = m_Grid->ReferenceTileSize(), place = m_Grid->Owner()->ToLocal(position);
    return {int(std::ceil(0.5f + place.x / tile.x)), int(std::ceil(0.5f + place.z / tile.z))};
}

int GridHandler::PositionToIndex(Vector3 position) const
{
    const auto [column, row] = FindColumnAndRow(position);
    return column + m_Grid->GridSizeParameters().GridWidth() * (row - 1);
}

int GridHandler::GetTileIndexFromWorldPosition(Vector3 position) const
{
    return IsPointWithinGridBound(position, true) ? FindTileIndex(position) : -1;
}

// The board's own edges belong to its first and last tiles.
int GridHandler::FindTileIndex(Vector3 position) const
{
    const auto [column, row] = FindColumnAndRow(position);
    const GridSize& size = m_Grid->GridSizeParameters();
    return std::clamp(column, 1, size.GridWidth()) + size.GridWidth() * (std::clamp(row, 1, size.GridDepth()) - 1);
}

Ref<Tile> GridHandler::GetTileFromWorldPosition(Vector3 position) const
{
    const int index = GetTileIndexFromWorldPosition(position);
    return index < 0 ? Ref<Tile>() : m_Grid->GetTileFromIndex(index);
}

Ref<BoardPiece> GridHandler::FindPiece(Vector3 position) const
{
    const Ref<Tile> tile = GetTileFromWorldPosition(position);
    return tile ? tile->SnappedObject<BoardPiece>() : nullptr;
}

std::optional<int> GridHandler::GetTileIndexFromTouchPosition(const TouchEvent& event) const
{
    const Ref<Camera> room = PlayState::Now().m_RoomCamera, camera = room ? room : m_BuildCamera;
    const Ray ray = camera->ScreenRay({event.m_Position.x, event.m_Position.y, 0});
    // On the board's near side it is a matter of rounding whether this lies within it.
    const auto hit = Physics::RayCast(ray, INFINITY, LayerMask({GRID_LAYER_ID}));
    return hit ? std::optional(FindTileIndex(hit->m_Point)) : std::nullopt;
}

bool GridHandler::OnTouchBegan(const TouchEvent& event)
{
    if (!m_IsHandlerActive)
        return false;
    const auto index = GetTileIndexFromTouchPosition(event);
    const Ref<Tile> tile = index ? m_Grid->GetTileFromIndex(*index) : Ref<Tile>();
    return !tile || tile->IsEditable();
}
}
