/*
 * Holds what is known of the player's experiments and turns it into the text that goes with
 * questions to the data server. During static initialization it gives DataServerClient two
 * functions: whether the experiments are ready, and what to send. Initialize creates the
 * configuration, from which ParameterJsonContent builds the JSON; as a side effect, that method
 * reports changed details to the telemetry.
 */
#include "telemetry/ABTest.h"

#include "core/json/PemboJson.h"
#include "engine/net/Uri.h"
#include "persistence/dataserver/DataServerClient.h"
#include "telemetry/ABTestInitializer.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/TelemetryText.h"
#include "telemetry/experiments/ABTestConfiguration.h"

namespace game
{
namespace
{
struct sExperiments
{
    Held<ABTestConfiguration> m_Configuration;
    bool m_IsInitialized = false;
    // What the telemetry knows of it.
    TelemetryParameters m_Reported;
};
PerRun<sExperiments> s_Experiments;

// Each start asks several questions of the server, which mostly say the same.
void ReportDetails(const TelemetryParameters& details)
{
    // The new details are stored before the event is sent, and a repeat of the last ones sends
    // nothing. The first ones always differ from the empty start.
    if (std::exchange(s_Experiments->m_Reported, details) != details)
        PemboTelemetry::LogEvent(ABTest::DETAILS_SENT_TELEMETRY, details);
}

// The lambda is needed because default arguments can't be left out in a call through a function
// pointer.
const DataServerClient::sExperiments& s_AskedFor =
    DataServerClient::Experiments() = {&ABTest::IsInitialized, [] { return ABTest::ParameterURIContent(); }};
}

void ABTest::Initialize()
{
    if (s_Experiments->m_IsInitialized)
        return;
    Guarded(nullptr, "the start of the experiments",
            []
            {
                const Held<ABTestConfiguration> configuration = MakeAsset<ABTestConfiguration>();
                // Held before it is filled, so that a failure in one of the steps below still
                // leaves a configuration to ask.
                s_Experiments->m_Configuration = configuration;
                configuration->SetLocalValues();
                configuration->Load();
            });
    // Set outside the guarded part, so that a failed start counts as done too and isn't tried
    // again.
    s_Experiments->m_IsInitialized = true;
}

// With experiments switched off this is true even if Initialize never ran, so Configuration may
// still be none.
bool ABTest::IsInitialized() { return s_Experiments->m_IsInitialized || !FrameworkSettings::Of<ABTestSettings>()->IsEnabled(); }
Ref<ABTestConfiguration> ABTest::Configuration() { return s_Experiments->m_Configuration; }

std::string ABTest::ParameterURIContent(bool humanReadable, bool keysAlphabetical)
{
    return PercentEncode(ParameterJsonContent(humanReadable, keysAlphabetical));
}

std::string ABTest::ParameterJsonContent(bool humanReadable, bool keysAlphabetical)
{
    const Ref<ABTestConfiguration> player = Configuration();
    if (!player)
        return "";
    // Only the first group counts. An incomplete one leaves "UserGroups" an empty list in the
    // JSON, while the telemetry still gets its name and variant.
    const ABTestUserGroup group = player->UserGroups().empty() ? ABTestUserGroup() : player->UserGroups().front();
    ArrayList groups;
    if (group.IsComplete())
        groups.push_back(Hashtable{{"Name", group.Name()}, {"Variant", group.Variant()}, {"Configs", group.ConfigsAffected()}});
    ReportDetails({{"StoreLocation", player->StoreLocation()},
                   {"Language", player->Language()},
                   {"IsUserNew", TelemetryText(player->IsUserNew())},
                   {"IsUserEligible", TelemetryText(player->IsUserEligible())},
                   {"IsInternal", TelemetryText(player->IsInternal())},
                   {"IsUserReinstall", TelemetryText(player->IsUserReinstall())},
                   {"UserGroupName", group.Name()},
                   {"UserGroupVariant", group.Variant()},
                   {"ConfigsAffected", group.ConfigsText()}});
    return PemboJson::jsonEncode(Hashtable{{"StoreLocation", player->StoreLocation()},
                                           {"Language", player->Language()},
                                           {"IsUserNew", player->IsUserNew()},
                                           {"IsUserEligible", player->IsUserEligible()},
                                           {"IsInternal", player->IsInternal()},
                                           {"IsUserReinstall", player->IsUserReinstall()},
                                           {"UserGroups", groups}},
                                 humanReadable, keysAlphabetical);
}

void ABTest::SetIsUserEligible(bool isUserEligible)
{
    // Without a configuration the value is dropped, not kept for later.
    if (const Ref<ABTestConfiguration> player = Configuration())
        player->SetIsUserEligible(isUserEligible);
}

bool ABTest::IsAbInformationAvailable() { return Configuration() && Configuration()->IsAbInformationAvailable(); }
}
