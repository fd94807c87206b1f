/*
 * Moves the texture offset of a material copy frame by frame, so that the picture flows. Those
 * with m_UseSharedMaterial and the same original material share one copy through s_Shared, and
 * m_Updater marks the one that moves it. The mark is taken in OnEnable and handed on in OnDisable
 * or OnDestroy; the entry goes with its last user.
 */
#include "game/builder/effects/MaterialOffsetter.h"

#include "core/time/PauseManager.h"

namespace game
{
ENGINE_FIELDS(MaterialOffsetter, m_PlayOnAwake, m_UseSharedMaterial, m_Renderer, m_SpeedX, m_SpeedY)

namespace
{
struct sFlowing
{
    // The copy that moves, and all who show it.
    Held<Material> m_Material;
    std::vector<Ref<MaterialOffsetter>> m_Offsetters;
};
// By the material that they had before.
PerRun<std::map<Ref<Material>, sFlowing>> s_Shared;

// Keeps the offset small in the direction of flow: 1.02 at a positive speed becomes 0.02, -1.02 at
// a negative one becomes -0.02. A call takes off one picture at most.
float Wrap(float offset, float speed)
{
    if (speed > 0 && offset >= 1)
        return offset - 1;
    return speed < 0 && offset <= -1 ? offset + 1 : offset;
}
}

std::vector<Ref<MaterialOffsetter>>& MaterialOffsetter::Sharing() const { return (*s_Shared)[m_OriginalSharedMaterial].m_Offsetters; }

void MaterialOffsetter::InitMaterielOffsetter()
{
    // Read before the renderer gets the copy, as it is the key under which the others find the
    // same entry.
    m_OriginalSharedMaterial = m_Renderer->SharedMaterial();
    if (m_UseSharedMaterial)
    {
        sFlowing& flowing = (*s_Shared)[m_OriginalSharedMaterial];
        if (!flowing.m_Material)
            flowing.m_Material = m_OriginalSharedMaterial->Copy();
        m_Material = flowing.m_Material;
        flowing.m_Offsetters.push_back(this);
    }
    else
        m_Material = m_OriginalSharedMaterial->Copy();
    m_Renderer->SetSharedMaterial(m_Material);
    m_IsActive = m_PlayOnAwake;
}

void MaterialOffsetter::OnEnable()
{
    m_Updater = !m_UseSharedMaterial ||
                std::ranges::none_of(Sharing(), [this](const Ref<MaterialOffsetter>& other) { return other != this && other->m_Updater; });
}

void MaterialOffsetter::FindUpdater()
{
    if (!m_UseSharedMaterial || !std::exchange(m_Updater, false))
        return;
    // If no other is active, nobody holds the mark, and the next one enabled takes it.
    for (const Ref<MaterialOffsetter>& other : Sharing())
        if (other != this && other->IsActiveAndEnabled())
        {
            other->m_Updater = true;
            return;
        }
}

void MaterialOffsetter::OnFrame()
{
    if (!m_IsActive || !m_Updater || PauseManager::IsPaused())
        return;
    // One of its own may have been replaced.
    const Ref<Material> material = m_UseSharedMaterial ? Ref<Material>(m_Material) : m_Renderer->SharedMaterial();
    const Vector2 offset = material->TextureOffset() + Vector2{m_SpeedX, m_SpeedY} * FrameTime();
    material->SetTexturePart("_MainTex", material->TextureScale(), {Wrap(offset.x, m_SpeedX), Wrap(offset.y, m_SpeedY)});
}

void MaterialOffsetter::OnDestroy()
{
    if (!m_UseSharedMaterial)
        return;
    FindUpdater();
    std::erase(Sharing(), this);
    if (Sharing().empty())
        s_Shared->erase(m_OriginalSharedMaterial);
}
}
