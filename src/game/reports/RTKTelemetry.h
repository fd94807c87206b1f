#pragma once

#include "telemetry/TelemetryEvent.h"

namespace game
{
// The events that only this game reports. What their values mean is decided by the trackers: InGameTelemetry, MainMenuTelemetry,
// CollectionTelemetry, FTUXTelemetry.
class RTKTelemetry
{
public:
    static void CloseMainMenu(const std::string& exitReason, const std::string& exitReasonDetail, const std::string& duration,
                              const std::string& nbScroll);
    static void CreateNewSlot(const std::string& nbFreeSlots, const std::string& nbCompletedMaps, const std::string& nbAvailableMaps,
                              const std::string& nbAvailableGrids);
    static void DeleteSlot(const std::string& typeDeleted, const std::string& detailTypeDeleted, const std::string& percentageOfCompletion,
                           const std::string& nbTotalDeleted);
    // All that happened between coming from the main menu and going back there; see PlayLoop.
    static void CompleteBuilderMode(const TelemetryParameters& playLoop);
    static void GetReward(const std::string& entryPoint, const std::string& detailEntryPoint, const std::string& rewardName,
                          const std::string& totalNbRewardEarned, const std::string& exitReason);
    static void CloseCollection(const std::string& entryPoint, const std::string& duration, const std::string& nbTapped,
                                const std::string& nbItemsSelected, const std::string& detailTap);
    static void ADCOMPLETED(const std::string& adType, const std::string& provider, const std::string& duration,
                            const std::string& locationName);
    static void OnboardingStart();
    static void OnboardingCompleted();
    // The game has been played here before this version came.
    static void HasLocalSavedData();
};
}
