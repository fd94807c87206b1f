#pragma once

#include "core/maths/Plane.h"
#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"

namespace game
{
// A flat shape with any outline that does not cross itself. It lies in the xy plane of its object, shows itself through the
// renderer beside it, is met through the collider there, and knows which places are inside.
class Polygon : public Component
{
    ENGINE_CLASS(Polygon, Component)

public:
    // Three numbers of vertices for each triangle, running with the clock. None for an outline that crosses itself or has
    // no surface.
    static std::vector<std::uint32_t> Triangulate(const std::vector<Vector2>& vertices);
    // Below 0 for an outline that runs with the clock.
    static float ComputeArea(const std::vector<Vector2>& vertices);
    static std::vector<Vector3> GenerateUnitCircle(int verticesCount);

    // False when the outline cannot be filled. Then there is no mesh, and nothing is inside.
    bool IsValid() const { return !m_TriangulationIndices.empty(); }
    // Builds the meshes anew.
    void Refresh();
    bool Render() const { return m_Render; }
    void SetRender(bool isRendered);

    const std::vector<Vector3>& Vertices() const { return m_Vertices; }
    // Call Refresh() after the last one. An index outside the outline does nothing.
    void SetVertice(int index, Vector2 vertex);
    std::vector<Vector3> GetWorldSpaceVertices() const;
    // Of the edges in the world, without the one that closes the outline.
    float Length() const;

    // Both look at the world along the third axis of the projected plane.
    bool IsInside(Vector3 position) const;
    // Each triangle is equally likely, whatever its size. Not a number without triangles.
    Vector2 GetRandomPoint() const;
    Vector2 ToVector2(Vector3 point) const { return Plane::ToVector2(point, m_ProjectedPlane); }

protected:
    void OnCreate() override { Refresh(); }
    void OnDestroy() override { m_Mesh = {}; }

private:
    void Triangulate();
    void CreateMesh();
    Held<Mesh> MakeBlock() const;

    std::vector<Vector3> m_Vertices{{1, 0, 0}, {-0.5f, 0.8660254f, 0}, {-0.5f, -0.8660254f, 0}};
    PlaneType m_ProjectedPlane = PlaneType::XY;
    bool m_Render = false;
    // The picture fills the width and the height each by itself.
    bool m_StretchUV = false;
    bool m_InvertU = false, m_InvertV = false;
    // The collider is a block with the shape as its front and back.
    bool m_UseColliderDepth = false;
    float m_ColliderDepth = 1;

    std::vector<std::uint32_t> m_TriangulationIndices;
    std::vector<Vector2> m_ProjectedVertices;
    Held<Mesh> m_Mesh;
};
}
