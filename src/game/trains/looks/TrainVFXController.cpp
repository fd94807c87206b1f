/*
 * Starts and stops groups of particles, trails and objects by type. Whatever is stopped either
 * ends at once or, if it is set to, leaves its trails switched on while OnFrame shortens them
 * until none is left. Two flags in each record carry this: one blocks a second start, the other
 * asks for shrinking.
 */
#include "game/trains/looks/TrainVFXController.h"

#include "core/time/PauseManager.h"

namespace game
{
ENGINE_FIELDS(TrainVFXController, m_VFXDatas)

void TrainVFXController::OnCreate()
{
    // Trails and spinners stay off until their effect is activated.
    for (const VFXData& data : m_VFXDatas)
    {
        for (const Ref<TrailRenderer>& trail : data.m_TrailRenderers)
            if (trail)
                trail->SetEnabled(false);
        if (data.m_ZRotate)
            data.m_ZRotate->SetEnabled(false);
    }
}

void TrainVFXController::OnFrame()
{
    if (PauseManager::IsPaused())
        return;
    for (VFXData& data : m_VFXDatas)
        if (data.m_AreTrailsShrinking)
            data.ShrinkTrails();
}

void TrainVFXController::ActivateVFX(eTrainVFXType type)
{
    // A running effect is left alone, so calling this in each frame doesn't start it anew.
    for (VFXData& data : m_VFXDatas)
        if (data.m_TrainVFXType == type && !data.m_IsActive)
            data.Activate();
}

void TrainVFXController::DeactivateVFX(eTrainVFXType type, bool forceClear)
{
    // The active flag isn't asked here, as effects that end by themselves never set it and must
    // still be stoppable.
    for (VFXData& data : m_VFXDatas)
        if (data.m_TrainVFXType == type)
            data.Deactivate(forceClear);
}

void TrainVFXController::DeactivateAllVFX(bool forceClear)
{
    for (VFXData& data : m_VFXDatas)
        data.Deactivate(forceClear);
}

bool TrainVFXController::ContainsVFX(eTrainVFXType type) const
{
    // Tells whether such an effect is set up, not whether it runs.
    return std::ranges::find(m_VFXDatas, type, &VFXData::m_TrainVFXType) != m_VFXDatas.end();
}

// One effect

void TrainVFXController::VFXData::Activate()
{
    for (const Ref<ParticleSystem>& particles : m_VFXParticles)
        if (particles)
        {
            particles->Clear();
            particles->SetTime(0);
            particles->Play();
        }
    // A restart may come while the trails still shrink; without this OnFrame would go on
    // shortening them.
    m_AreTrailsShrinking = false;
    for (const Ref<TrailRenderer>& trail : m_TrailRenderers)
        if (trail)
        {
            // Shrinking has used up the duration, so it is set again at each start.
            trail->SetDuration(m_LineTime);
            trail->SetColour(m_StartTrailsColor, m_EndTrailsColor);
            trail->SetEnabled(true);
            trail->Clear();
        }
    if (m_ZRotate)
        m_ZRotate->SetEnabled(true);
    if (m_GameObjecVFX)
        m_GameObjecVFX->SetActive(true);
    // One that ends by itself never counts as active, which lets ActivateVFX start it again.
    m_IsActive = !m_WillDeactivateItself;
}

void TrainVFXController::VFXData::Deactivate(bool forceClear)
{
    for (const Ref<ParticleSystem>& particles : m_VFXParticles)
        if (particles)
            forceClear ? particles->StopAndClear() : particles->Stop();
    // Force wins over shrinking. Trails that shrink stay enabled here, and ShrinkTrails switches
    // each off when its time is up.
    m_AreTrailsShrinking = !forceClear && m_ProgressiveDeactivation && !m_TrailRenderers.empty();
    if (!m_AreTrailsShrinking)
        for (const Ref<TrailRenderer>& trail : m_TrailRenderers)
            if (trail)
            {
                trail->SetEnabled(false);
                trail->Clear();
            }
    if (m_ZRotate)
        m_ZRotate->SetEnabled(false);
    if (m_GameObjecVFX)
        m_GameObjecVFX->SetActive(false);
    m_IsActive = false;
}

void TrainVFXController::VFXData::ShrinkTrails()
{
    bool isAnyLeft = false;
    for (const Ref<TrailRenderer>& trail : m_TrailRenderers)
        if (trail && trail->IsEnabled())
        {
            // With a duration of 0.5 and a rate of 0.1 a trail is gone after 5 seconds. It stops
            // at 0 and never goes below.
            trail->SetDuration(std::max(trail->Duration() - m_DecressingTime * FrameTime(), 0.0f));
            trail->SetEnabled(trail->Duration() > 0);
            isAnyLeft |= trail->IsEnabled();
        }
    m_AreTrailsShrinking = isAnyLeft;
}
}
