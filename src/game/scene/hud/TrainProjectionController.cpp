/*
 * Keeps a fixed set of photo booths and shares them out among the engines of a list. An engine
 * that has a booth keeps it, and a new one takes a booth whose engine is no longer listed. Each
 * finished photo is counted, and m_OnPortraitsReady is raised when the count is full, or at once
 * if none was needed.
 */
#include "game/scene/hud/TrainProjectionController.h"

#include "game/scene/hud/TrainProjectionSetup.h"

namespace game
{
ENGINE_FIELDS(TrainProjectionController)

void TrainProjectionController::Initialize()
{
    // Booths of an earlier call are removed first, so calling this again does not pile them up.
    OnDestroy();
    const Ref<TrainProjectionSetup> original = Load<TrainProjectionSetup>(TRAIN_PROJECTION_SETUP_PATH);
    for (int i = 1; i <= NUMER_OF_SETUPS; ++i)
    {
        const Ref<TrainProjectionSetup> booth = Instantiate(original, Owner());
        const float distance = POSITION_MULTIPLIER * float(i);
        booth->Owner()->SetPosition({distance, distance, distance});
        booth->Initialize();
        m_ProjectionSetups.push_back(booth);
    }
}

void TrainProjectionController::OnDestroy()
{
    for (const Ref<TrainProjectionSetup>& booth : std::exchange(m_ProjectionSetups, {}))
        if (booth)
            Destroy(booth->Owner());
}

void TrainProjectionController::UpdateTrainList(const std::vector<eEngineId>& engines)
{
    m_NumberOfSnapShotsNeeded = m_NumberOfSnapShotsTaken = 0;
    const auto isFree = [&](const Ref<TrainProjectionSetup>& booth)
    { return std::ranges::find(engines, booth->TrainId()) == engines.end(); };
    for (const eEngineId engine : engines)
    {
        // With booths for A, B and C and the list A, B, D, the booth of C goes to D and one photo
        // is awaited.
        const auto booth = std::ranges::find_if(m_ProjectionSetups, isFree);
        if (engine == eEngineId::NONE || GetRenderTexture(engine) || booth == m_ProjectionSetups.end())
            continue;
        ++m_NumberOfSnapShotsNeeded;
        (*booth)->SetTrainId(engine, Bind(this, &TrainProjectionController::OnSnapShotTaken));
    }
    if (m_NumberOfSnapShotsNeeded == 0)
        m_OnPortraitsReady.Raise();
}

Ref<Texture> TrainProjectionController::GetRenderTexture(eEngineId engine) const
{
    for (const Ref<TrainProjectionSetup>& booth : m_ProjectionSetups)
        if (booth->TrainId() == engine)
            return booth->RenderTexture();
    return {};
}

void TrainProjectionController::OnSnapShotTaken()
{
    if (++m_NumberOfSnapShotsTaken == m_NumberOfSnapShotsNeeded)
        m_OnPortraitsReady.Raise();
}
}
