/*
 * Puts a renderer into the shared list while it is enabled, works out its box in the world, and
 * hands out its materials as they are or as a private copy.
 */
#include "engine/render/Renderer.h"

#include "engine/render/RendererList.h"

#include <cmath>

namespace engine
{
ENGINE_FIELDS(Renderer, m_Materials, m_CastsShadow, m_TakesShadow, m_Order)

Bounds Renderer::WorldBounds() const { return MoveBounds(LocalBounds(), Owner()->Placement()); }

Bounds MoveBounds(const Bounds& local, const SceneObject::sPlacement& placement)
{
    if (local.IsEmpty())
        return local;
    const auto size = [](Vector3 v) { return Vector3{std::abs(v.x), std::abs(v.y), std::abs(v.z)}; };
    const Vector3 centre = local.Centre(), extents = local.Extents();
    const Vector3 middle = placement.m_Origin + placement.m_X * centre.x + placement.m_Y * centre.y + placement.m_Z * centre.z;
    // Absolute axes keep the reach from turning negative: extents (1, 2, 0) after a quarter turn
    // about z become (2, 1, 0).
    const Vector3 reach = size(placement.m_X) * extents.x + size(placement.m_Y) * extents.y + size(placement.m_Z) * extents.z;
    return {middle - reach, middle + reach};
}

Ref<Material> Renderer::SharedMaterial(std::size_t index) const
{
    return index < m_Materials.size() ? Ref<Material>(m_Materials[index]) : Ref<Material>();
}

void Renderer::SetSharedMaterial(Held<Material> material, std::size_t index)
{
    if (index >= m_Materials.size())
        m_Materials.resize(index + 1);
    m_Materials[index] = std::move(material);
}

Ref<Material> Renderer::OwnMaterial(std::size_t index)
{
    const Ref<Material> shown = SharedMaterial(index);
    if (!shown)
        return {};
    m_Own.resize(std::max(m_Own.size(), index + 1));
    // A second call finds its own copy in this place and returns it. After SetSharedMaterial has
    // put in another, the two differ and a new copy is made. m_Materials holds the copy, m_Own
    // just refers to it.
    if (m_Own[index] != shown)
        m_Own[index] = m_Materials[index] = shown->Copy();
    return m_Own[index];
}

void Renderer::OnEnable() { RendererList::Add(*this); }
void Renderer::OnDisable() { RendererList::Remove(*this); }

void Renderer::OnDestroy()
{
    // Those that nobody else shows go with it.
    m_Materials.clear();
    m_Own.clear();
}
}
