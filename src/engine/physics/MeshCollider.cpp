#include "engine/physics/MeshCollider.h"

namespace engine
{
ENGINE_FIELDS(MeshCollider, m_Mesh)

namespace
{
// How far along the ray the triangle is met. Solves origin + t direction = a + u ab + v ac, with u, v and u + v from 0 to 1.
std::optional<float> MeetTriangle(const Ray& ray, Vector3 a, Vector3 b, Vector3 c)
{
    const Vector3 ab = b - a, ac = c - a, across = Vector3::Cross(ray.m_Direction, ac), from = ray.m_Origin - a,
                  over = Vector3::Cross(from, ab);
    const float volume = Vector3::Dot(ab, across);
    const float u = Vector3::Dot(from, across) / volume, v = Vector3::Dot(ray.m_Direction, over) / volume,
                t = Vector3::Dot(ac, over) / volume;
    // Not a number when the triangle is seen from its edge.
    return u >= 0 && v >= 0 && u + v <= 1 && t >= 0 ? std::optional(t) : std::nullopt;
}
}

void MeshCollider::SetMesh(Held<Mesh> mesh)
{
    m_Mesh = std::move(mesh);
    FormChanged();
}

sVolume MeshCollider::FindVolume() const
{
    const Bounds box = m_Mesh ? m_Mesh->LocalBounds() : Bounds();
    return PlaceBox(box.Centre(), box.Size());
}

std::optional<sRayEntry> MeshCollider::Meet(const Ray& ray) const
{
    return m_Mesh ? MeetMesh(ray, *m_Mesh, *Owner()) : std::nullopt;
}

std::optional<sRayEntry> MeshCollider::MeetMesh(const Ray& ray, const Mesh& mesh, const SceneObject& object)
{
    // A line stays one in the space of the object, and the distance along it too, as long as the direction keeps its length there.
    const Vector3 origin = object.ToLocal(ray.m_Origin);
    const Ray own{origin, object.ToLocal(ray.At(1)) - origin};
    const auto& vertices = mesh.Vertices();
    const auto& triangles = mesh.Triangles();
    std::optional<sRayEntry> nearest;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
    {
        const Vector3 a = vertices[triangles[i]].m_Position, b = vertices[triangles[i + 1]].m_Position,
                      c = vertices[triangles[i + 2]].m_Position;
        const auto distance = MeetTriangle(own, a, b, c);
        if (distance && !(nearest && nearest->m_Distance <= *distance))
            nearest = {*distance,
                       Vector3::Cross(object.ToWorld(b) - object.ToWorld(a), object.ToWorld(c) - object.ToWorld(a)).Normalized()};
    }
    if (nearest && Vector3::Dot(nearest->m_Normal, ray.m_Direction) > 0)
        nearest->m_Normal = -nearest->m_Normal;
    return nearest;
}
}
