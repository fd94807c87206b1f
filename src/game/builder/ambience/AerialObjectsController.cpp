/*
 * Sends a flight over the board whenever a timer runs out. Initialize keeps the board and starts
 * the first wait; OnSpawnTimerDone then tries to start a flight for the pack that leads on the
 * board, and starts the timer again whether or not that worked. The objects stay in
 * m_AerialObjects after their flight, so a later one for the same pack can take them again.
 * TryToSpawn reads m_Board, so Initialize has to come before the timer.
 */
#include "game/builder/ambience/AerialObjectsController.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/FixedMap.h"
#include "game/builder/ambience/AerialObject.h"
#include "game/grid/board/Board.h"

namespace game
{
ENGINE_FIELDS(AerialObjectsController)

namespace
{
// A pack without an entry here gets a null path in TryToSpawn, and nothing flies for it.
constexpr auto AERIAL_OBJECT_TEMPLATE_LOCATIONS_PER_STORE_PACK = MakeFixedMap<std::string_view, const char*>({
    {"COUNTRYSIDE", "Prefabs/AerialObjects/HotAirBalloons"},
    {"WINTER_WONDERLAND", "Prefabs/AerialObjects/SnowOwl"},
    {"SPOOKY_FOREST", "Prefabs/AerialObjects/WitchOnBroom"},
    {"AQUA_PARK", "Prefabs/AerialObjects/Albatrosses"},
    {"JURASSIC_COVE", "Prefabs/AerialObjects/Pterodactyls"},
    {"CITY_BLOCK", "Prefabs/AerialObjects/Plane"},
    {"MAGICAL_KINGDOM", "Prefabs/AerialObjects/PixieDustTrails"},
    {"COASTER_CITY", "Prefabs/AerialObjects/BalloonsTrails"},
});
}

void AerialObjectsController::Initialize(Ref<Board> board)
{
    m_Board = board;
    StartSpawnTimer(FIRST_TIME_WAIT_TIME);
}

void AerialObjectsController::StartSpawnTimer(float waitTime)
{
    m_SpawnAerialObjectTimer.m_IsHandlingPauseManager = true;
    m_SpawnAerialObjectTimer.m_OnDone = [this] { OnSpawnTimerDone(); };
    m_SpawnAerialObjectTimer.Start(waitTime);
}

void AerialObjectsController::OnSpawnTimerDone()
{
    // Until the first has come it looks again soon.
    StartSpawnTimer(TryToSpawn() ? DEFAULT_WAIT_TIME : m_SpawnAerialObjectTimer.StartTime());
}

bool AerialObjectsController::TryToSpawn()
{
    const std::string pack = m_Board->MajorityItemPack();
    const char* const path = GetValue(AERIAL_OBJECT_TEMPLATE_LOCATIONS_PER_STORE_PACK, pack, nullptr);
    // Both limits are strict: 6 pieces are too few and 7 are enough, and while 3 objects fly, no
    // fourth starts. The flights of all packs count together.
    if (!path || m_Board->CountOfPack(pack) <= MINIMUM_OBJECTS_ON_TRACK ||
        GetNumberOfPlayingAerialObjects() >= MAX_CONCURENT_FLYING_OBJECTS)
        return false;
    PlayNewSequence(pack, path);
    return true;
}

void AerialObjectsController::PlayNewSequence(const std::string& packId, const char* path)
{
    const auto resting = std::ranges::find_if(m_AerialObjects, [&](const Ref<AerialObject>& one)
                                              { return one->AssociatedPackName() == packId && !one->IsPlayingSequence(); });
    if (resting != m_AerialObjects.end())
        return (*resting)->PlaySequence();
    const Ref<AerialObject> made = Instantiate(Load<AerialObject>(path), Owner());
    // The search above finds an object by this name; without it each flight would make a new
    // object.
    made->SetAssociatedPackName(packId);
    m_AerialObjects.push_back(made);
    made->PlaySequence();
}

int AerialObjectsController::GetNumberOfPlayingAerialObjects() const
{
    return int(std::ranges::count_if(m_AerialObjects, [](const Ref<AerialObject>& one) { return one->IsPlayingSequence(); }));
}

void AerialObjectsController::StopAllAerialObjects()
{
    for (const Ref<AerialObject>& one : m_AerialObjects)
        if (one->IsPlayingSequence())
            one->StopSequence();
    // Without this the next flight would still come. Only another StartSpawnTimer sets it going
    // again.
    m_SpawnAerialObjectTimer.Stop();
}
}
