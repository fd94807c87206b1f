/*
 * Cuts a path into equal parts of its ratio and builds a mesh from one slice at each cut.
 * UpdateMesh drives the work: it takes a frame for each cut, passes it to the virtual AddVertices,
 * and gives the finished mesh to the MeshRenderer if there is one. Subclasses change the shape by
 * replacing AddVertices.
 */
#include "game/track/meshes/TrackPathRenderer.h"

#include "engine/render/MeshRenderer.h"

namespace game
{
ENGINE_FIELDS(BasePathRenderer, m_Path, m_TrackDefinition, m_VertexOffset, m_VertexScale)
ENGINE_FIELDS(TrackPathRenderer, m_BaseVLength)

int TrackPathRenderer::GetQuadCount(float definition) const { return int(std::ceil(m_Path->Length() * (definition / m_BaseVLength))); }

std::string TrackPathRenderer::GetMeshName() const { return "TrackMesh of " + Owner()->Name(); }

void TrackPathRenderer::UpdateMesh()
{
    if (!m_Path)
        return;
    m_Path->PreCalculatePoints();
    // At least one part, so the ratio below never divides by zero. Three parts need four slices,
    // at 0, 1/3, 2/3 and 1.
    const int count = std::max(GetQuadCount(m_TrackDefinition), 1);
    sTrackMesh built;
    for (int i = 0; i <= count; ++i)
        AddVertices(i, FrameAt(float(i) / float(count)), built);
    m_Mesh = Mesh::Make(std::move(built.m_Vertices), std::move(built.m_Triangles));
    m_Mesh->SetName(GetMeshName());
    // Slices bring the direction of their outline, which the path has turned meanwhile.
    m_Mesh->ComputeNormals();
    if (const auto renderer = Get<MeshRenderer>())
        renderer->SetSharedMesh(m_Mesh);
}

// The renderer may hang anywhere, also below something that is scaled.
sPathFrame TrackPathRenderer::FrameAt(float ratio) const
{
    const Ref<SceneObject> from = m_Path->Owner(), to = Owner();
    const auto turn = [&](Vector3 direction) { return to->DirectionToLocal(from->DirectionToWorld(direction)); };
    const Vector3 up = turn(m_Path->GetUp(ratio)), forward = turn(m_Path->GetLocalForward(ratio));
    // Right is brought to unit length, which keeps the ribbon WIDTH wide in the renderer's own
    // space.
    return {ratio, to->ToLocal(m_Path->GetPointOnPath(ratio)), forward, Vector3::Cross(up, forward).Normalized(), up};
}

void TrackPathRenderer::AddVertices(int index, const sPathFrame& frame, sTrackMesh& mesh)
{
    for (const float side : {1.0f, -1.0f})
        mesh.m_Vertices.push_back({.m_Position = frame.m_Position + frame.m_Right * (side * HALF_WIDTH),
                                   .m_Normal = frame.m_Up,
                                   .m_Uv = {frame.m_Ratio, side > 0 ? 1.0f : 0.0f}});
    const std::uint32_t count = std::uint32_t(mesh.m_Vertices.size());
    // Counted back from the end: 4 and 3 are the right and left corners of the slice before, 2 and
    // 1 those of this one.
    if (index > 0)
        for (const std::uint32_t back : {4, 3, 1, 4, 1, 2})
            mesh.m_Triangles.push_back(count - back);
}
}
