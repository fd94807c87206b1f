#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "engine/tween/Tween.h"

namespace game
{
class BoardPiece;

// Frames a piece that is carried over the board. It shows whether the piece can stay where it is: by particles along its sides, by
// two trails that run around it, or by the colour of the piece itself.
class GridObjectHighlight : public Component
{
    ENGINE_CLASS(GridObjectHighlight, Component)

public:
    // For each unit of a side's length.
    static constexpr float PARTICLE_COUNT = 10;

    void Initialize();
    void Reset();
    bool IsBeingUsed() const { return m_IsBeingUsed; }
    Ref<BoardPiece> AssociatedGridObject() const { return m_GridObject; }

    void StartHighlight(Ref<BoardPiece> gridObject);
    // Back to the manager that lent it.
    void StopHighlight(Ref<SceneObject> home);
    // The colour of a piece that can stay, and of one that can't.
    void UpdateHighlightColor(Colour correct, Colour wrong);

private:
    // Around the middle of the piece.
    void PlaceFrame(float halfWidth, float halfDepth);
    void PlayHighlightAnim();
    void StopHighlightAnim();
    Tween RunAlong(TrailRenderer& trail, const std::vector<Ref<SceneObject>>& corners);
    void ShowParticles(bool isValid, Colour colour);
    void MoveTileLight(bool isValid);

    bool m_UseParticlesSystem = false, m_UseTrailRenderers = false, m_UseColoring = true;
    Ref<ParticleSystem> m_LeftHighLight, m_RightHighLight, m_TopHighLight, m_BottomHighLight;
    Ref<TrailRenderer> m_TopTrail, m_BottomTrail;
    Ref<SceneObject> m_BottomRight, m_BottomLeft, m_TopRight, m_TopLeft;

    // Lies on the tiles that the piece would take.
    Ref<SceneObject> m_TileLight;

    // Black until it has been told.
    Colour m_CurrentColor{0, 0, 0, 1};
    std::vector<Ref<ParticleSystem>> m_HighlightParticles;
    bool m_IsBeingUsed = false;
    Ref<BoardPiece> m_GridObject;
    Tween m_TopTrailAnim, m_BottomTrailAnim;
};
}
