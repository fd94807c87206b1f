#pragma once

#include "engine/base/PerRun.h"

#include <string>

namespace game
{
// In which experiments this player takes part. Without a client that knows of any, there are none and nobody waits for it.
class ABTest
{
public:
    static bool IsInitialized() { return !*s_IsAsking; }
    // For the query of an address, already coded; empty without experiments.
    static const std::string& ParameterURIContent() { return *s_UriContent; }

    // From the client: it is about to ask, and it knows.
    static void Begin() { *s_IsAsking = true; }
    static void End(const std::string& uriContent)
    {
        *s_IsAsking = false;
        *s_UriContent = uriContent;
    }

private:
    static inline engine::PerRun<bool> s_IsAsking;
    static inline engine::PerRun<std::string> s_UriContent;
};
}
