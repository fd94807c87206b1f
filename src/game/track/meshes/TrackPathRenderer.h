#pragma once

#include "engine/render/Mesh.h"
#include "game/track/meshes/BasePathRenderer.h"

namespace game
{
// What has been built so far of a mesh along a path.
struct sTrackMesh
{
    std::vector<sVertex> m_Vertices;
    std::vector<std::uint32_t> m_Triangles;
};

// Where a mesh is cut across the path, in the renderer's own space.
struct sPathFrame
{
    float m_Ratio = 0;
    Vector3 m_Position, m_Forward, m_Right, m_Up;
};

// Lays a flat ribbon along a path.
class TrackPathRenderer : public BasePathRenderer
{
    ENGINE_CLASS(TrackPathRenderer, BasePathRenderer)

public:
    static constexpr float WIDTH = 1.5f, HALF_WIDTH = WIDTH / 2;

    Ref<Mesh> GetMesh() const { return m_Mesh; }
    void UpdateMesh() override;
    int GetQuadCount(float definition) const;

protected:
    virtual std::string GetMeshName() const;
    // The next slice. All but the first are joined to the one before.
    virtual void AddVertices(int index, const sPathFrame& frame, sTrackMesh& mesh);

    // The length of path over which the texture repeats once.
    float m_BaseVLength = 1;

private:
    sPathFrame FrameAt(float ratio) const;

    Held<Mesh> m_Mesh;
};
}
