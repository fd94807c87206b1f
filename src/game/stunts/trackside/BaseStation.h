#pragma once

#include "engine/render/ParticleSystem.h"
#include "game/catalogue/GameEnums.h"
#include "game/stunts/trackside/WagonGiver.h"

namespace game
{
class StationCraftLoader;
class StationHandler;

// Gives a wagon to a train that comes by: gold, ice cream, logs. Which one is drawn beforehand, so that its load can lie on the
// platform. The next comes when the last has left the layout.
class BaseStation : public WagonGiver
{
    ENGINE_CLASS(BaseStation, WagonGiver)

public:
    // While it stands on the board.
    bool IsStationActive() const { return m_IsActif; }
    void SetIsStationActive(bool isActive) { m_IsActif = isActive; }
    // Waits unseen until a train takes it. None when it has been taken.
    Ref<BasicTrain> WagonInstance() const { return m_WagonInstance; }

    void Initialize() override;
    // Gets a wagon ready, unless there is one.
    void PrepareWagon();
    void ResetCraft(bool spawnWagon) override;
    void ResetStation() override;
    void OnWagonGiven() override;
    void PlayOnWagonCreationParticles();

    void OnGridObjectPlaced(Ref<GridHandler> gridHandler) override;
    void OnGridObjectRemoved(Ref<GridHandler> gridHandler) override;
    void ScalePunchGhostVisuals() override;
    eGhostPart GhostPart() const override { return eGhostPart::BESIDE_RAILS; }

protected:
    void OnStart() override;
    void OnDestroy() override;

    virtual std::string GetWagon() const;
    virtual void SpawnWagon(Ref<BasicTrain> train);

private:
    static constexpr int MOST_WAGONS_ON_GRID = 10;

    // None for a station that belongs to no layout.
    Ref<StationHandler> Handler() const;
    void CreateWagon();
    void OnTrainEnter(Ref<BasicTrain> train);
    bool HasWagonFor(BasicTrain& train) const;
    void PlaySounds(Ref<BasicTrain> train);
    Routine PlayWagonSound();

    // While it loads a wagon.
    std::string m_Sound;
    Ref<TrackEvent> m_TrackEvent;
    Ref<StationCraftLoader> m_StationCraftLoader;
    // How likely each wagon is, against the others.
    std::map<eWagonId, float> m_Wagons;
    std::vector<Ref<ParticleSystem>> m_OnWagonCreationParticles;

    bool m_IsActif = false;
    std::string m_StationCraftId;
    Ref<BasicTrain> m_WagonInstance;
};
}
