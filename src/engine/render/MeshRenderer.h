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

    // Colours of this one alone, by which those of the material are multiplied ("_Color" and "_TrimColor"). All that show the same
    // mesh with the same material are drawn together, however they are tinted: a toy's own colour costs nothing.
    Colour Tint() const { return m_Tint; }
    void SetTint(Colour tint) { m_Tint = tint; }
    void SetTrimTint(Colour tint) { m_TrimTint = tint; }

    Bounds LocalBounds() const override { return m_Mesh ? m_Mesh->LocalBounds() : Bounds(); }
    void Draw(DrawList& list) override;

protected:
    void OnDestroy() override;

private:
    Held<Mesh> m_Mesh;
    Colour m_Tint = WHITE, m_TrimTint = WHITE;
    Ref<Mesh> m_Own;
};
}
