#pragma once

#include "engine/base/Bounds.h"
#include "engine/render/Material.h"
#include "engine/scene/World.h"

namespace engine
{
class DrawList;

// The box around a box that has been placed somewhere.
Bounds MoveBounds(const Bounds& local, const SceneObject::sPlacement& placement);

// Shows something where its object is, with one material or several. Each camera asks the enabled ones what they show.
class Renderer : public Component
{
    ENGINE_CLASS(Renderer, Component)

public:
    // In the world, at this moment, also of one that is switched off.
    Bounds WorldBounds() const;
    // In the space of the object.
    virtual Bounds LocalBounds() const = 0;

    std::size_t MaterialCount() const { return m_Materials.size(); }
    // The one that others may show too: what is done to it shows everywhere.
    Ref<Material> SharedMaterial(std::size_t index = 0) const;
    void SetSharedMaterial(Held<Material> material, std::size_t index = 0);
    // A copy that only this renderer shows, made when it is first asked for.
    Ref<Material> OwnMaterial(std::size_t index = 0);

    bool CastsShadow() const { return m_CastsShadow; }
    void SetCastsShadow(bool casts) { m_CastsShadow = casts; }
    bool TakesShadow() const { return m_TakesShadow; }
    void SetTakesShadow(bool takes) { m_TakesShadow = takes; }
    // Among clear things, a higher one lies over all lower ones, whatever their distance.
    int Order() const { return m_Order; }
    void SetOrder(int order) { m_Order = order; }

    // Called for each camera that may see it.
    virtual void Draw(DrawList& list) = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    std::vector<Held<Material>> m_Materials;
    bool m_CastsShadow = true;
    bool m_TakesShadow = true;
    int m_Order = 0;

private:
    // The private copies, by the place of the material. A copy of this renderer shows them too, until it wants its own.
    std::vector<Ref<Material>> m_Own;
};
}
