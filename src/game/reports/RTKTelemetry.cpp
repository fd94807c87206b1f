/*
 * Turns each call into one named event with a table of text values, and hands it to
 * PemboTelemetry. The methods all go through Send and differ in the event's name and keys. Values
 * arrive as finished text and are passed on as they come. Nothing is kept between calls, so their
 * order doesn't matter here.
 */
#include "game/reports/RTKTelemetry.h"

#include "telemetry/PemboTelemetry.h"

namespace game
{
namespace
{
// Takes the table by value, so the entry added here stays out of the caller's own, such as the one
// given to CompleteBuilderMode. Without a table the event carries "custom" alone, as the
// onboarding events do.
void Send(const char* eventName, TelemetryParameters parameters = {})
{
    parameters["custom"] = "True";
    PemboTelemetry::LogEvent(eventName, parameters);
}
}

// Named after the event, like the methods below: it reports and closes nothing itself. The
// arguments are all text, so the compiler can't notice two that are swapped.
void RTKTelemetry::CloseMainMenu(const std::string& exitReason, const std::string& exitReasonDetail, const std::string& duration,
                                 const std::string& nbScroll)
{
    Send("CloseMainMenu",
         {{"exit_reason", exitReason}, {"exit_reason_detail", exitReasonDetail}, {"duration", duration}, {"nb_scroll", nbScroll}});
}

void RTKTelemetry::CreateNewSlot(const std::string& nbFreeSlots, const std::string& nbCompletedMaps, const std::string& nbAvailableMaps,
                                 const std::string& nbAvailableGrids)
{
    Send("CreateNewSlot", {{"nb_free_slots", nbFreeSlots},
                           {"nb_completed_maps", nbCompletedMaps},
                           {"nb_available_maps", nbAvailableMaps},
                           {"nb_available_grids", nbAvailableGrids}});
}

void RTKTelemetry::DeleteSlot(const std::string& typeDeleted, const std::string& detailTypeDeleted,
                              const std::string& percentageOfCompletion, const std::string& nbTotalDeleted)
{
    Send("DeleteSlot", {{"type_deleted", typeDeleted},
                        {"detail_type_deleted", detailTypeDeleted},
                        {"percentage_of_completion", percentageOfCompletion},
                        {"nb_total_deleted", nbTotalDeleted}});
}

// The keys come from the caller here, unlike in the other events: a value is added or renamed
// where the table is built, as in PlayLoop::Describe.
void RTKTelemetry::CompleteBuilderMode(const TelemetryParameters& playLoop) { Send("CompleteBuilderMode", playLoop); }

// Only reports a reward; it neither hands one out nor returns one.
void RTKTelemetry::GetReward(const std::string& entryPoint, const std::string& detailEntryPoint, const std::string& rewardName,
                             const std::string& totalNbRewardEarned, const std::string& exitReason)
{
    Send("GetReward", {{"entry_point", entryPoint},
                       {"detail_entry_point", detailEntryPoint},
                       {"reward_name", rewardName},
                       {"total_nb_reward_earned", totalNbRewardEarned},
                       {"exit_reason", exitReason}});
}

void RTKTelemetry::CloseCollection(const std::string& entryPoint, const std::string& duration, const std::string& nbTapped,
                                   const std::string& nbItemsSelected, const std::string& detailTap)
{
    Send("CloseCollection", {{"entry_point", entryPoint},
                             {"duration", duration},
                             {"nb_tapped", nbTapped},
                             {"nb_items_selected", nbItemsSelected},
                             {"detail_tap", detailTap}});
}

void RTKTelemetry::ADCOMPLETED(const std::string& adType, const std::string& provider, const std::string& duration,
                               const std::string& locationName)
{
    Send("ADCOMPLETED", {{"ad_type", adType}, {"provider", provider}, {"duration", duration}, {"location_name", locationName}});
}

void RTKTelemetry::OnboardingStart() { Send("OnboardingStart"); }
void RTKTelemetry::OnboardingCompleted() { Send("OnboardingCompleted"); }
void RTKTelemetry::HasLocalSavedData() { Send("HasLocalSavedData"); }
}
