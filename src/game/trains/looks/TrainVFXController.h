#pragma once

#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "game/trains/looks/TrainVFXType.h"
#include "game/trains/looks/ZRotate.h"

namespace game
{
// Switches the effects of one car by their type.
class TrainVFXController : public Component
{
    ENGINE_CLASS(TrainVFXController, Component)

public:
    // All that belongs to one effect. There may be several for a type.
    struct VFXData
    {
        eTrainVFXType m_TrainVFXType = eTrainVFXType::NONE;
        std::vector<Ref<ParticleSystem>> m_VFXParticles;
        std::vector<Ref<TrailRenderer>> m_TrailRenderers;
        // How long trails are, in seconds; whether they shrink away at the end, and by how much in a second.
        float m_LineTime = 0.5f;
        bool m_ProgressiveDeactivation = false;
        float m_DecressingTime = 0.1f;
        Colour m_StartTrailsColor = WHITE, m_EndTrailsColor{1, 1, 1, 0};
        Ref<ZRotate> m_ZRotate;
        // Over by itself: it can start again at any time.
        bool m_WillDeactivateItself = false;
        Ref<SceneObject> m_GameObjecVFX;

        bool m_IsActive = false;
        bool m_AreTrailsShrinking = false;

        void Activate();
        void Deactivate(bool forceClear);
        void ShrinkTrails();

        ENGINE_RECORD(m_TrainVFXType, m_VFXParticles, m_TrailRenderers, m_LineTime, m_ProgressiveDeactivation, m_DecressingTime,
                      m_StartTrailsColor, m_EndTrailsColor, m_ZRotate, m_WillDeactivateItself, m_GameObjecVFX)
    };

    void ActivateVFX(eTrainVFXType type);
    // By force also what still flies.
    void DeactivateVFX(eTrainVFXType type, bool forceClear = false);
    void DeactivateAllVFX(bool forceClear = false);
    bool ContainsVFX(eTrainVFXType type) const;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    std::vector<VFXData> m_VFXDatas;
};
}
