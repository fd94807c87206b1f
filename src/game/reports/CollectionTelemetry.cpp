/*
 * Gathers what happens during one visit to the collection and reports it when the visit ends. The
 * entry and the taps are noted in one shared record; the closing event sends it and empties it, so
 * SetCollectionEntry and OnEnterCollection are needed again for the next visit.
 */
#include "game/reports/CollectionTelemetry.h"

#include "engine/Engine.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/reports/RTKTelemetry.h"
#include "game/reports/RTKTelemetryHandler.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
struct sVisit
{
    // The layout that it was opened from.
    std::string m_MapType, m_MapID;
    double m_CollectionEnteredTime = -1;
    int m_NumberOfPiecesTapped = 0, m_NumberOfPiecesSelected = 0;
    std::vector<std::string> m_PiecesSelected;
};
PerRun<sVisit> s_Visit;
}

void CollectionTelemetry::Init() { *s_Visit = {}; }

void CollectionTelemetry::SetCollectionEntry(std::string_view mapType, std::string_view mapId)
{
    s_Visit->m_MapType = mapType;
    // Only an id with the blueprint key is kept; any other layout is reported as "grid".
    s_Visit->m_MapID = mapId.find(GameConstants::BLUEPRINT_MODE_KEY) != mapId.npos ? mapId : "grid";
}

void CollectionTelemetry::OnEnterCollection() { s_Visit->m_CollectionEnteredTime = GameTime(); }

void CollectionTelemetry::OnPieceTapped(bool isUnlocked, std::string_view pieceId)
{
    // A locked piece counts as tapped only. Three taps, one of them on a locked piece, give 3
    // tapped and 2 selected.
    ++s_Visit->m_NumberOfPiecesTapped;
    if (!isUnlocked)
        return;
    ++s_Visit->m_NumberOfPiecesSelected;
    s_Visit->m_PiecesSelected.emplace_back(pieceId);
}

void CollectionTelemetry::SendCloseCollectionEvent(std::string_view entryPoint)
{
    if (SaveManager::IsInstanceNull())
        return;
    sVisit visit = std::exchange(*s_Visit, {});
    RTKTelemetry::CloseCollection(std::string(entryPoint), RTKTelemetryHandler::RoundFloatToInt(GameTime() - visit.m_CollectionEnteredTime),
                                  std::to_string(visit.m_NumberOfPiecesTapped), std::to_string(visit.m_NumberOfPiecesSelected),
                                  RTKTelemetryHandler::FormatQueue(visit.m_PiecesSelected));
}

void CollectionTelemetry::SendGetRewardEvent(std::string_view wonReward, std::string_view exitReason, std::string_view entryPoint)
{
    if (SaveManager::IsInstanceNull())
        return;
    // Must go first: closing the collection empties the record that holds the map's type and id.
    RTKTelemetry::GetReward(s_Visit->m_MapType, s_Visit->m_MapID, std::string(wonReward),
                            std::to_string(WinnableObjectManager::Instance()->NumberOfUnlockedItems()), std::string(exitReason));
    SendCloseCollectionEvent(entryPoint);
}
}
