#pragma once

#include "engine/base/Bounds.h"
#include "engine/base/Matrix.h"
#include "engine/render/GraphicsCard.h"
#include "engine/resources/Asset.h"

namespace engine
{
// A shape made of triangles. Each shows the side from which its corners run clockwise. Without colours it is white.
class Mesh : public Asset
{
    ENGINE_CLASS(Mesh, Asset)

public:
    static Held<Mesh> Make(std::vector<sVertex> vertices = {}, std::vector<std::uint32_t> triangles = {});
    // One unit wide and high around its middle, to be seen along +z.
    static Held<Mesh> MakeQuad();
    // Several as one, each moved to its place.
    static Held<Mesh> Combine(std::span<const std::pair<Ref<Mesh>, Matrix>> parts);
    Held<Mesh> Copy() const;

    // Three numbers of vertices for each triangle. Both are replaced together, since one points into the other.
    const std::vector<sVertex>& Vertices() const { return m_Vertices; }
    const std::vector<std::uint32_t>& Triangles() const { return m_Triangles; }
    void Set(std::vector<sVertex> vertices, std::vector<std::uint32_t> triangles);
    // The same triangles with corners that have moved, or have other colours.
    void SetVertices(std::vector<sVertex> vertices);

    // From the triangles; corners that are shared are rounded.
    void ComputeNormals();
    const Bounds& LocalBounds() const { return m_Bounds; }

    // For the renderer. 0 without a window.
    unsigned OnCard() const;

protected:
    void OnReleaseUnused() override;
    void OnDestroy() override;

private:
    std::vector<sVertex> m_Vertices;
    std::vector<std::uint32_t> m_Triangles;
    Bounds m_Bounds;
    std::uint32_t m_Version = 0;
    mutable std::uint32_t m_VersionOnCard = 0;
    mutable unsigned m_OnCard = 0;
};
}
