#pragma once

#include "core/time/Timer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Sequence.h"
#include "game/stunts/gears/Gear.h"

namespace game
{
class BuilderMode;
class GearPanel;
class PayoffSkin;

// Counts the gears of one layout, and plays what happens when one is collected: it grows into the middle of the screen and
// flies into the panel. The last one takes the surprise bag with it.
class GearController : public Component
{
    ENGINE_CLASS(GearController, Component)

public:
    // How a gear spins on its way to the middle.
    static constexpr Vector3 ROTATE_TO_CENTER_VECTOR{720, 720, 0};

    // All is as before: trains run, and the child can touch again.
    Event<> m_OnCollectionSequenceDone;

    // Towards the next reward, with the one that is flying.
    int CollectedGears() const { return m_CollectedGears; }
    void SetCollectedGears(int count) { m_CollectedGears = count; }
    // What is saved: the last gear counts only when the reward has been given.
    int GearsCollectedConfirmed() const { return m_GearsCollectedConfirmed; }
    void SetGearsCollectedConfirmed(int count) { m_GearsCollectedConfirmed = count; }
    int GearsNeeded() const { return m_NeededGears; }
    void SetGearsNeeded(int count) { m_NeededGears = count; }
    // How fast the trains were when the gear was collected.
    float SpeedOnCollect() const { return m_SpeedOnCollect; }
    void SetSpeedOnCollect(float speed) { m_SpeedOnCollect = speed; }
    bool CanForceSpawn() const { return m_CanForceSpawn; }
    void SetCanForceSpawn(bool canForceSpawn) { m_CanForceSpawn = canForceSpawn; }

    // One gear at a time: others wait on the board until this one is in the panel.
    bool IsCollecting() const { return m_IsCollecting; }
    void StartGearCollection(Ref<Gear> gear);
    void ResetGearController(bool resetTrainsSpeed);
    // Back to none.
    void ResetGearProgress();
    // The panel is full.
    void StartPayoffSequence();

    void PlayParticleSystem();
    void StopParticleSystem();

protected:
    void OnCreate() override;
    void OnFrame() override { m_EndGearToPanelAnimation.Update(); }
    void OnDestroy() override;

private:
    Ref<BuilderMode> GetBuilderMode() const;
    static Ref<GearPanel> Panel();
    Ref<SceneObject> FlyingGear() const;
    void SetCounts(int count);

    // GearController.cpp: into the panel
    void MoveToCenter(Vector3 from);
    void MoveToPanel();
    Routine WaitForFirstGearVoice();
    void OnGearInPanel();
    void CollectGearDone();

    // GearController.Payoff.cpp: the bag
    void CenterBag();
    void OnGearsScaledDown();
    void WhitenScreen();
    void OnGearPanelHidden(bool isHidden);
    void OnBagCenteredToScreen();
    void GoToCollection();
    void ShowFtuxPayoff();
    void OnFtuxPayoffShowcaseComplete();

    int m_CollectedGears = 0, m_GearsCollectedConfirmed = 0, m_NeededGears = 3;
    float m_SpeedOnCollect = 0;
    bool m_CanForceSpawn = true;
    bool m_IsCollecting = false;

    Timer m_EndGearToPanelAnimation;
    Ref<PayoffSkin> m_FtuxPayoffSkin;
    Ref<ParticleSystem> m_ParticleSystem;
};
}
