/*
 * Draws a frame around one piece and shows by its colour whether the piece can stay where it is.
 * StartHighlight hangs the frame on the piece and fits it to the bounds, UpdateHighlightColor
 * keeps colour and tile light up to date, and StopHighlight takes it back home and resets it for
 * the next piece. There are three styles, particles, trails or colouring the piece itself; if
 * several are switched on, the first in this order wins.
 */
#include "game/grid/pieces/GridObjectHighlight.h"

#include "core/extensions/SceneObjectExtensions.h"
#include "engine/tween/Motions.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"

#include <numbers>

namespace game
{
ENGINE_FIELDS(GridObjectHighlight, m_UseParticlesSystem, m_UseTrailRenderers, m_UseColoring, m_LeftHighLight, m_RightHighLight,
              m_TopHighLight, m_BottomHighLight, m_TopTrail, m_BottomTrail, m_BottomRight, m_BottomLeft, m_TopRight, m_TopLeft, m_TileLight)

namespace
{
// The frame lies so far outside the tiles.
constexpr float MARGIN = 0.1f;
constexpr float FULL_TURN = 360;
}

void GridObjectHighlight::Initialize()
{
    // Sides that aren't set are dropped here, so the later loops over the list can do without a
    // check.
    m_HighlightParticles = {m_LeftHighLight, m_RightHighLight, m_TopHighLight, m_BottomHighLight};
    std::erase_if(m_HighlightParticles, [](const Ref<ParticleSystem>& side) { return !side; });
    for (const Ref<ParticleSystem>& side : m_HighlightParticles)
        side->StopAndClear();
    StopHighlightAnim();
    Reset();
}

void GridObjectHighlight::Reset()
{
    m_IsBeingUsed = false;
    m_GridObject = nullptr;
    // Opaque black stands for no message yet. Any other colour differs from it, so the first
    // update for a new piece isn't skipped as unchanged.
    m_CurrentColor = {0, 0, 0, 1};
    if (m_TileLight)
        m_TileLight->SetActive(false);
    PlaceFrame(0.5f, 0.5f);
}

void GridObjectHighlight::PlaceFrame(float halfWidth, float halfDepth)
{
    // For a piece 2 wide and 1 deep the halves are 1 and 0.5, which puts the sides at 1.1 and 0.6
    // from the middle.
    const float x = halfWidth + MARGIN, z = halfDepth + MARGIN;
    const auto placeSide = [](const Ref<ParticleSystem>& side, Vector3 position, float size)
    {
        if (!side)
            return;
        side->Owner()->SetLocalPosition(position);
        side->SetRadius(size + MARGIN);
        // The number of particles grows with the length of the side, so long and short sides look
        // equally dense; fractions are cut off.
        side->SetBursts({{0, int(size * PARTICLE_COUNT)}});
    };
    const auto placeCorner = [](const Ref<SceneObject>& corner, Vector3 position)
    {
        if (corner)
            corner->SetLocalPosition(position);
    };
    // The corners are placed for the other styles. Trails take their way from them, so this has to
    // run before PlayHighlightAnim.
    if (m_UseParticlesSystem)
    {
        placeSide(m_TopHighLight, {0, 0, z}, halfWidth);
        placeSide(m_BottomHighLight, {0, 0, -z}, halfWidth);
        placeSide(m_RightHighLight, {x, 0, 0}, halfDepth);
        placeSide(m_LeftHighLight, {-x, 0, 0}, halfDepth);
    }
    else
    {
        placeCorner(m_TopLeft, {-x, 0, z});
        placeCorner(m_TopRight, {x, 0, z});
        placeCorner(m_BottomLeft, {-x, 0, -z});
        placeCorner(m_BottomRight, {x, 0, -z});
    }
}

void GridObjectHighlight::StartHighlight(Ref<BoardPiece> gridObject)
{
    m_IsBeingUsed = true;
    m_GridObject = gridObject;
    // The bounds are used as local positions below, so the frame must hang on the piece before it
    // is placed.
    Owner()->AttachKeepingWorld(gridObject->Owner());
    ResetLocalValues(Owner());
    const auto [lowest, highest] = gridObject->GetGridObjectBounds();
    // Bounds from (-1, 0, -0.5) to (1, 1, 0.5) give the half size (1, 0.5, 0.5) and the middle (0,
    // 0.5, 0).
    const Vector3 half = (highest - lowest) * 0.5f;
    Owner()->SetLocalPosition((lowest + highest) * 0.5f);
    PlaceFrame(half.x, half.z);

    if (m_UseParticlesSystem)
        for (const Ref<ParticleSystem>& side : m_HighlightParticles)
            side->Play();
    else if (m_UseTrailRenderers)
        PlayHighlightAnim();
    else if (m_UseColoring)
        gridObject->SetToRedMaterial();
}

void GridObjectHighlight::StopHighlight(Ref<SceneObject> home)
{
    if (m_UseParticlesSystem)
        for (const Ref<ParticleSystem>& side : m_HighlightParticles)
            side->StopAndClear();
    else if (m_UseTrailRenderers)
        StopHighlightAnim();
    else if (m_UseColoring && m_GridObject)
        m_GridObject->SetToBaseMaterial();
    Owner()->AttachKeepingWorld(home);
    // Comes last because it forgets the piece, which the colouring above still needs to get its
    // own materials back.
    Reset();
}

// Trails

// Both run the same way around, from opposite corners.
void GridObjectHighlight::PlayHighlightAnim()
{
    // Ends an earlier run first, or two animations would move the same trail.
    StopHighlightAnim();
    if (m_TopTrail)
        m_TopTrailAnim = RunAlong(*m_TopTrail, {m_TopLeft, m_TopRight, m_BottomRight, m_BottomLeft, m_TopLeft});
    if (m_BottomTrail)
        m_BottomTrailAnim = RunAlong(*m_BottomTrail, {m_BottomRight, m_BottomLeft, m_TopLeft, m_TopRight, m_BottomRight});
}

Tween GridObjectHighlight::RunAlong(TrailRenderer& trail, const std::vector<Ref<SceneObject>>& corners)
{
    std::vector<Vector3> way;
    // Corners that aren't set are left out of the way; with none at all there is no animation. The
    // callers name the first corner again at the end, which closes the round, so it repeats
    // without a jump.
    for (const Ref<SceneObject>& corner : corners)
        if (corner)
            way.push_back(corner->LocalPosition());
    if (way.empty())
        return {};
    trail.Owner()->SetLocalPosition(way.front());
    trail.Owner()->SetActive(true);
    // Cleared after the move to the start, or the trail would draw a streak from where it stood
    // before.
    trail.Clear();
    return MoveLocalAlong(trail.Owner(), way, 1, ePath::STRAIGHT).Ease(eEase::LINEAR).Forever();
}

void GridObjectHighlight::StopHighlightAnim()
{
    m_TopTrailAnim.Kill();
    m_BottomTrailAnim.Kill();
    for (const Ref<TrailRenderer>& trail : {m_TopTrail, m_BottomTrail})
        if (trail)
            trail->Owner()->SetActive(false);
}

// Its message

void GridObjectHighlight::UpdateHighlightColor(Colour correct, Colour wrong)
{
    if (!m_IsBeingUsed || !m_GridObject)
        return;
    // MayStay is only asked for a piece within the grid.
    const bool isValid = m_GridObject->IsWithinGridBounds() && m_GridObject->MayStay(true);
    const Colour colour = isValid ? correct : wrong;
    // Ahead of the comparison of colours, because the light has to follow the piece and swell even
    // while the message stays the same.
    MoveTileLight(isValid);
    // An unchanged colour ends here; otherwise the particles would be cleared and started anew on
    // every call.
    if (colour == m_CurrentColor)
        return;
    m_CurrentColor = colour;

    if (m_UseParticlesSystem)
        ShowParticles(isValid, colour);
    else if (m_UseTrailRenderers)
    {
        for (const Ref<TrailRenderer>& trail : {m_BottomTrail, m_TopTrail})
            if (trail)
                trail->SetColour(colour, colour);
    }
    else if (m_UseColoring && isValid)
        m_GridObject->SetToBaseMaterial();
    else if (m_UseColoring)
        m_GridObject->SetToRedMaterial();
}

void GridObjectHighlight::MoveTileLight(bool isValid)
{
    const Ref<Board> board = m_GridObject->GetBoard();
    const Vector3 piece = m_GridObject->Owner()->Position();
    // Where the piece can't stay no tile is looked up, and the light goes out.
    const Ref<Tile> tile = isValid && board ? board->GetGridHandler()->GetTileFromWorldPosition(piece) : nullptr;
    if (!m_TileLight)
        return;
    m_TileLight->SetActive(bool(tile));
    if (!tile)
        return;
    // As large as the piece, and swelling a little.
    constexpr float SECONDS = 1.2f, GROWTH = 0.03f, HEIGHT = 0.02f;
    // The sine takes the size from 0.97 to 1.03 and back once in 1.2 seconds: 1.03 after 0.3
    // seconds, 0.97 after 0.9.
    const float size = 1 + GROWTH * float(std::sin(GameTime() * 2 * std::numbers::pi / SECONDS));
    const auto [lowest, highest] = m_GridObject->GetGridObjectBounds();
    const Vector3 middle = (lowest + highest) * 0.5f, extent = highest - lowest;
    // The middle of the bounds is turned along with the piece, so the light lies under a piece
    // whose middle isn't at its own origin. Its height is left out, which keeps the light just
    // above the tile.
    m_TileLight->SetPosition(tile->Owner()->Position() + m_GridObject->Owner()->DirectionToWorld({middle.x, 0, middle.z}) +
                             Vector3{0, HEIGHT, 0});
    m_TileLight->SetScale({extent.x * size, 1, extent.z * size});
}

// None where the piece can stay; above a wrong tile they spin.
void GridObjectHighlight::ShowParticles(bool isValid, Colour colour)
{
    // Outside the grid the particles keep still, which tells it apart from a wrong tile.
    const Vector3 spin = m_GridObject->IsWithinGridBounds() ? Vector3{FULL_TURN, FULL_TURN, FULL_TURN} : Vector3();
    for (const Ref<ParticleSystem>& side : m_HighlightParticles)
    {
        // Cleared before the check, so that nothing of the last message is left when the piece
        // comes to a place where it can stay.
        side->StopAndClear();
        if (isValid)
            continue;
        side->SetStartColour(colour);
        side->SetSpin(spin, spin);
        side->Play();
    }
}
}
