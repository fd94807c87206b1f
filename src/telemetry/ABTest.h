#pragma once

#include "engine/base/Object.h"

namespace game
{
class ABTestConfiguration;

// In which experiments this player takes part. The data server decides; every question to it says who asks.
class ABTest
{
public:
    // Of a query, and of the event that tells what it said.
    static constexpr const char* PARAMETER_URI = "ab";
    static constexpr const char* DETAILS_SENT_TELEMETRY = "ABTest_DetailsSent";

    // Once a run. Whatever goes wrong, the data server is asked afterwards.
    static void Initialize();
    // Nobody is asked for anything before. Without experiments there is nothing to wait for.
    static bool IsInitialized();
    // None before.
    static engine::Ref<ABTestConfiguration> Configuration();

    // As a value of an address.
    static std::string ParameterURIContent(bool humanReadable = false, bool keysAlphabetical = false);
    static std::string ParameterJsonContent(bool humanReadable, bool keysAlphabetical);
    static void SetIsUserEligible(bool isUserEligible);
    // Whether everything is known that the server may decide by.
    static bool IsAbInformationAvailable();
};
}
