#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine
{
// Shows a mesh. With several materials it is drawn with each, one over the other.
class MeshRenderer : public Renderer
{
    ENGINE_CLASS(MeshRenderer, Renderer)

public:
    Ref<Mesh> SharedMesh() const { return m_Mesh; }
    void SetSharedMesh(Held<Mesh> mesh) { m_Mesh = std::move(mesh); }
    // A copy that only this renderer shows, made when it is first asked for.
    Ref<Mesh> OwnMesh();

    Bounds LocalBounds() const override { return m_Mesh ? m_Mesh->LocalBounds() : Bounds(); }
    void Draw(DrawList& list) override;

protected:
    void OnDestroy() override;

private:
    Held<Mesh> m_Mesh;
    Ref<Mesh> m_Own;
};
}
