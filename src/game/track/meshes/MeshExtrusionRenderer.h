#pragma once

#include "game/track/meshes/TrackPathRenderer.h"

namespace game
{
// Where the texture lies on an extruded mesh.
enum class eUVMapping
{
    // Back and forth, once on each part.
    LEGACY,
    // Evenly along the path.
    DISTANCE,
};

// Draws a cross-section along a path: a rail, a kerb, a gutter. The section is a flat mesh in the x-y plane, x across the track.
// Its width becomes that of a ribbon, so a thin one brings its scale with it.
class MeshExtrusionRenderer : public TrackPathRenderer
{
    ENGINE_CLASS(MeshExtrusionRenderer, TrackPathRenderer)

public:
    // A side of the section's outline, between two of its corners.
    struct Edge
    {
        int A = 0, B = 0;

        // The same from both sides: "3-7".
        std::string GetKey() const { return std::to_string(std::min(A, B)) + "-" + std::to_string(std::max(A, B)); }
        void FlipEdgePoints() { std::swap(A, B); }
    };
    using Border = std::vector<std::pair<std::size_t, Vector3>>;

    Ref<Mesh> SilhouetteShape() const { return m_SilhouetteShape; }
    bool IsSilhouetteShapeProcessed() const { return !m_Edges.empty(); }
    // Finds the outline: the sides that only one triangle has, one after the other if they close.
    void ProcessSilhouetteShape();
    const std::vector<Edge>& Edges() const { return m_Edges; }

    void SetUVMapping(eUVMapping mapping) { m_UVMapping = mapping; }
    void UpdateMesh() override;

    // The corners of the first or the last slice, by their places in the mesh. Empty before it is built.
    Border GetBorderVertices(bool isWorldSpace, bool isStartBorder) const;
    // Moves corners of the mesh, given in the world.
    void MoveVertices(const Border& corners);

protected:
    void OnCreate() override;
    void AddVertices(int index, const sPathFrame& frame, sTrackMesh& mesh) override;

private:
    bool AreEdgesEqual(const Edge& one, const Edge& other) const;
    void RemoveInnerEdges();
    void SortEdges();
    float GetMeshScale() const;

    Held<Mesh> m_SilhouetteShape;
    eUVMapping m_UVMapping = eUVMapping::LEGACY;

    std::vector<Edge> m_Edges;
    // Its first triangle looks back along the path.
    bool m_IsSilhouetteReversed = false;
    float m_LastUVPosition = 0, m_UVIncrement = 1;
};
}
