#pragma once

#include "core/json/JsonValue.h"
#include "game/catalogue/GameEnums.h"
#include "telemetry/TelemetryEvent.h"

namespace game
{
// How long something has lasted so far, with pauses, by the game's clock.
class PlayTime
{
public:
    // Once more while it runs changes nothing.
    void Begin();
    void End();
    double Seconds() const { return m_Seconds; }

private:
    double m_Seconds = 0;
    std::optional<double> m_Since;
};

// What the child has placed of one item.
struct GridObjectPlaced
{
    eGridObjectType m_GridObjectType = eGridObjectType::NONE;
    // With an engine on the track, and without.
    int m_PlacedDuringTrainPlay = 0, m_PlacedOutsideOfTrainPlay = 0;

    int TotalPlaced() const { return m_PlacedDuringTrainPlay + m_PlacedOutsideOfTrainPlay; }
};

// All that happened since the child came from the main menu, up to its return. Visits to the collection belong to it.
struct PlayLoop
{
    PlayLoop() { m_InGame.Begin(); }

    void Place(std::string_view id, eGridObjectType type, bool isDuringTrainPlay);
    // As it is reported, apart from where it began and ended. Lists are empty afterwards.
    TelemetryParameters Describe();

    // In the order in which each was placed first.
    std::vector<std::pair<std::string, GridObjectPlaced>> m_GridObjectPlaced;
    int m_NumberOfPieceRotations = 0, m_NumberOfPieceDeleted = 0, m_NumberOfTerrainEdited = 0, m_NumberOfPieceMissplaced = 0;

    // Those that were there come first.
    int m_NumberOfTrainPlaced = 0;
    std::vector<std::string> m_TrainsPlaced, m_TrainDespawnReasons;
    bool m_UserTriedToPlace4thTrain = false;

    int m_NumberOfARTriggered = 0, m_NumberOfFirstPersonTriggered = 0;
    PlayTime m_InGame, m_TrainPlay, m_AR, m_FirstPerson, m_Reward;

    int m_NumberOfGearAvailable = 0, m_GearsCollected = 0;
    std::vector<std::string> m_AvailableGearSpawnLocations, m_GearCollectedLocations;

    // Each counts once.
    bool m_HasMapBeenEdited = false;
    // The tutorial is not reported as play.
    bool m_IsCurrentBuilderModeFTUX = false;

private:
    void DescribePieces(TelemetryParameters& values) const;
    int CountPlaced(eGridObjectType type) const;
};
}
