#pragma once

#include "engine/render/Texture.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class TrainProjectionSetup;

// Has portraits taken of the engines on the board, for their buttons.
class TrainProjectionController : public Component
{
    ENGINE_CLASS(TrainProjectionController, Component)

public:
    static constexpr const char* TRAIN_PROJECTION_SETUP_PATH = "Prefabs/UI/TrainProjection/TrainProjectionSetup";

    void Initialize();
    // Engines that are new get a photo. The controls are told when all have one.
    void UpdateTrainList(const std::vector<eEngineId>& engines);
    // Every engine of the list has its portrait.
    Event<> m_OnPortraitsReady;
    // None for an engine without a portrait.
    Ref<Texture> GetRenderTexture(eEngineId engine) const;

protected:
    void OnDestroy() override;

private:
    static constexpr int NUMER_OF_SETUPS = 3;
    // So far from the board and from each other, along each axis.
    static constexpr float POSITION_MULTIPLIER = 1000;

    void OnSnapShotTaken();

    std::vector<Ref<TrainProjectionSetup>> m_ProjectionSetups;
    int m_NumberOfSnapShotsNeeded = 0, m_NumberOfSnapShotsTaken = 0;
};
}
