#pragma once

#include "core/time/Timer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Sequence.h"
#include "game/catalogue/GearCount.h"
#include "game/stunts/gears/Gear.h"

namespace game
{
class BasicTrain;
class BuilderMode;
class GearPanel;
class PayoffSkin;

// Plays what happens when a gear is collected: it grows into the middle of the screen and flies into the panel. The last one takes the
// surprise bag with it.
class GearController : public Component
{
    ENGINE_CLASS(GearController, Component)

public:
    // How a gear spins on its way to the middle.
    static constexpr Vector3 ROTATE_TO_CENTER_VECTOR{720, 720, 0};

    // All is as before: trains run, and the child can touch again.
    Event<> m_OnCollectionSequenceDone;

    // The first prize, which the tutorial shows at once, flies to its tray. None when there is nothing to see of it.
    Event<Ref<SceneObject>> m_OnFtuxPrizeShown;

    // Towards the next reward, with the one that is flying; those that are safe; and how many it takes.
    int CollectedGears() const { return GearCount::Collected(); }
    int GearsCollectedConfirmed() const { return GearCount::Confirmed(); }
    int GearsNeeded() const { return GearCount::Needed(); }

    // One gear at a time: others wait on the board until this one is in the panel.
    bool IsCollecting() const { return m_IsCollecting; }
    // A car is at a gear that lies on the board.
    void OnGearMet(Ref<Gear> gear, Ref<BasicTrain> train);
    void StartGearCollection(Ref<Gear> gear);
    // One more, wherever it was. Trains stop while it flies into the panel.
    void CountGear();
    void ResetGearController(bool resetTrainsSpeed);
    void OnPrizeTaken() { ResetGearController(false); }
    // The panel is full.
    void StartPayoffSequence();

    // For tools: the panel is empty, or lacks only its last gear.
    void ResetGearProgress();
    void UnlockSecondtoLastGear();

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

    // GearController.cpp: into the panel
    bool MayCollect(Ref<BasicTrain> train) const;
    void MoveToCenter(Vector3 from);
    void MoveToPanel();
    Routine WaitForFirstGearVoice();
    void OnGearInPanel();
    void CollectGearDone();

    // GearController.Payoff.cpp: the bag
    void CenterBag();
    void OnGearsScaledDown();
    void OnGearPanelHidden(bool isHidden);
    void OnBagCenteredToScreen();
    void GoToCollection();
    void ShowFtuxPayoff();
    void OnFtuxPayoffShowcaseComplete();

    bool m_IsCollecting = false;

    Timer m_EndGearToPanelAnimation;
    Ref<PayoffSkin> m_FtuxPayoffSkin;
    Ref<ParticleSystem> m_ParticleSystem;
};
}
