#pragma once

#include "core/time/Timer.h"
#include "engine/render/ParticleSystem.h"
#include "game/catalogue/GameEnums.h"
#include "game/trains/looks/TrainVFXType.h"
#include "game/trains/zones/StuntComponent.h"

namespace game
{
class CrashWallObject;
class TrackPath;

// Something on the rails through which engines burst: blocks of ice, leaves, parcels, foam. Its parts fly away, the engine takes
// colour or flour along, and after a while all is as before.
class CrashWall : public StuntComponent
{
    ENGINE_CLASS(CrashWall, StuntComponent)

public:
    const std::vector<Ref<CrashWallObject>>& CrashObjects() const { return m_CrashObjects; }

    void Initialize() override;
    void OnGridObjectPlaced(Ref<GridHandler> gridHandler) override;
    void SetGhostMode(bool ghostMode) override;
    void ScalePunchGhostVisuals() override;
    eGhostPart GhostPart() const override { return eGhostPart::ON_RAILS; }
    std::vector<Ref<SceneObject>> VisibleParts() const override;

protected:
    void CollectRenderers() override;
    void OnStart() override;
    void OnFrame() override;

    virtual void OnTrainEnter(Ref<BasicTrain> train);
    virtual void DoCrash(Ref<BasicTrain> train);
    // False when it has to wait for a train that is still in it.
    virtual bool Reset();

private:
    // Seconds until it looks again whether the train has gone.
    static constexpr float RETEST_RESET_TIME = 1;

    struct CrashParticles
    {
        Ref<SceneObject> m_ParticlesContainer;
        Ref<ParticleSystem> m_Particles;
        // The container turns to where the train drives.
        bool m_UpdateDirection = false;
        bool m_PlayOnCrash = true;
        bool m_PlayOnRespawn = false;

        ENGINE_RECORD(m_ParticlesContainer, m_Particles, m_UpdateDirection, m_PlayOnCrash, m_PlayOnRespawn)
    };

    void PlayTutorialLine();

    eCrashWallType m_CrashWallType{};
    // Seconds that it stays broken.
    float m_ResetDelay = 5;
    // It is whole again for every car that comes.
    bool m_ResetOnTrainEnter = false;
    std::vector<Ref<CrashWallObject>> m_CrashObjects;
    // The way through it.
    Ref<TrackPath> m_Track;
    Ref<TrackEvent> m_TrackEvent;
    Ref<Texture> m_TextureOnTrain;
    std::vector<eTrainVFXType> m_TrainVFXs;
    std::vector<CrashParticles> m_CrashParticles;
    // Water balloons have none of their own.
    std::string m_Sound;

    bool m_isCrashed = false;
    Timer m_ResetTimer;
};
}
