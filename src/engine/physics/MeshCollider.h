#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"

namespace engine
{
// Rays meet the triangles of a mesh, from either side. For volumes and bodies that touch it, the box around them counts.
class MeshCollider : public Collider
{
    ENGINE_CLASS(MeshCollider, Collider)

public:
    Ref<Mesh> GetMesh() const { return m_Mesh; }
    // To be set again after the mesh itself has changed.
    void SetMesh(Held<Mesh> mesh);

    std::optional<sRayEntry> Meet(const Ray& ray) const override;
    // The same for a mesh that isn't a collider, as it lies in the space of an object.
    static std::optional<sRayEntry> MeetMesh(const Ray& ray, const Mesh& mesh, const SceneObject& object);

protected:
    void OnDestroy() override { m_Mesh = {}; }
    sVolume FindVolume() const override;

private:
    Held<Mesh> m_Mesh;
};
}
