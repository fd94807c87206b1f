/*
 * Adds up one stay in the game, from placed pieces to stretches of time, and turns it into the
 * text values of a single event. Place keeps one record for each item id, and Describe works out
 * the totals by type, by id and by train play from these records when it is asked. Describe also
 * empties the lists that it prints. A stretch of time enters the sum only when PlayTime::End
 * closes it, so clocks that still run have to be ended before Describe.
 */
#include "game/reports/PlayLoop.h"

#include "engine/scene/World.h"
#include "game/reports/RTKTelemetryHandler.h"
#include "telemetry/TelemetryText.h"

namespace game
{
namespace
{
// A key that is not in the table yet starts from 0.
void Add(Hashtable& tally, std::string_view key, int count) { tally[key] = tally.GetValue(key, 0) + count; }
std::string Rounded(const PlayTime& time) { return RTKTelemetryHandler::RoundFloatToInt(time.Seconds()); }
}

void PlayTime::Begin()
{
    if (!m_Since)
        m_Since = engine::GameTime();
}

void PlayTime::End()
{
    // Empties the start while reading it, so a second End, or one without Begin, adds nothing.
    // Begin at 10, again at 12, and End at 15 add 5 seconds.
    if (const auto since = std::exchange(m_Since, std::nullopt))
        m_Seconds += engine::GameTime() - *since;
}

void PlayLoop::Place(std::string_view id, eGridObjectType type, bool isDuringTrainPlay)
{
    auto found = std::ranges::find(m_GridObjectPlaced, id, &std::pair<std::string, GridObjectPlaced>::first);
    // The type is stored with the first piece of an id only; later calls with that id just raise a
    // counter.
    if (found == m_GridObjectPlaced.end())
        found = m_GridObjectPlaced.insert(found, {std::string(id), {type}});
    ++(isDuringTrainPlay ? found->second.m_PlacedDuringTrainPlay : found->second.m_PlacedOutsideOfTrainPlay);
}

int PlayLoop::CountPlaced(eGridObjectType type) const
{
    int count = 0;
    for (const auto& [id, placed] : m_GridObjectPlaced)
        count += placed.m_GridObjectType == type ? placed.TotalPlaced() : 0;
    return count;
}

void PlayLoop::DescribePieces(TelemetryParameters& values) const
{
    int total = 0;
    Hashtable byType, byId, duringTrainPlay;
    for (const auto& [id, placed] : m_GridObjectPlaced)
    {
        total += placed.TotalPlaced();
        Add(byType, engine::NameOf(placed.m_GridObjectType), placed.TotalPlaced());
        Add(byId, id, placed.TotalPlaced());
        // Ids without such a piece stay out, because "stunts_placed" below is "true" as soon as
        // this table has an entry. With 2 placed during train play and 1 outside, an id gives 3 in
        // byId and 2 here.
        if (placed.m_PlacedDuringTrainPlay > 0)
            Add(duringTrainPlay, id, placed.m_PlacedDuringTrainPlay);
    }
    values["nb_stunts_placed"] = std::to_string(total);
    values["type_stunts_placed"] = RTKTelemetryHandler::FormatDictionary(byType);
    values["detail_stunts_placed"] = RTKTelemetryHandler::FormatDictionary(byId);
    values["nb_basic_tracks_placed"] = std::to_string(CountPlaced(eGridObjectType::TRACK));
    values["nb_stunt_tracks_placed"] = std::to_string(CountPlaced(eGridObjectType::STUNT));
    values["nb_toys_placed"] = std::to_string(CountPlaced(eGridObjectType::TOY));
    values["stunts_placed"] = duringTrainPlay.empty() ? "false" : "true";
    values["detail_stunts_placed_in_trainplay"] = RTKTelemetryHandler::FormatDictionary(duringTrainPlay);
}

TelemetryParameters PlayLoop::Describe()
{
    const auto list = RTKTelemetryHandler::FormatQueue;
    TelemetryParameters values{
        {"rotate_stunts", std::to_string(m_NumberOfPieceRotations)},
        {"nb_tiles_deleted", std::to_string(m_NumberOfPieceDeleted)},
        {"nb_terrain_edited", std::to_string(m_NumberOfTerrainEdited)},
        {"nb_tiles_misplaced", std::to_string(m_NumberOfPieceMissplaced)},
        {"nb_trains_placed", std::to_string(m_NumberOfTrainPlaced)},
        {"detail_trains_placed", list(m_TrainsPlaced)},
        {"duration_train_play", Rounded(m_TrainPlay)},
        {"spawn_detail", list(m_TrainDespawnReasons)},
        {"nb_click_fourth_train", TelemetryText(m_UserTriedToPlace4thTrain)},
        {"nb_ar_engaged", std::to_string(m_NumberOfARTriggered)},
        {"duration_ar_engaged", Rounded(m_AR)},
        {"nb_firstperson_play", std::to_string(m_NumberOfFirstPersonTriggered)},
        {"duration_firstperson_play", Rounded(m_FirstPerson)},
        {"reward_duration", Rounded(m_Reward)},
        {"total_nb_gears_available", std::to_string(m_NumberOfGearAvailable)},
        {"detail_gear_available", list(m_AvailableGearSpawnLocations)},
        {"total_nb_gears_collected", std::to_string(m_GearsCollected)},
        {"detail_gear_catch", list(m_GearCollectedLocations)},
        {"total_duration", Rounded(m_InGame)},
    };
    DescribePieces(values);
    return values;
}
}
