/*
 * Passes a named action and its parameters on to the flow manager, and answers an empty name with
 * a warning in the log instead.
 */
#pragma once

#include "core/log/Depembo.h"
#include "ui/flow/FlowManager.h"

namespace game
{
// How films lead from screen to screen.
struct VideoPlayerViewFlow
{
    static constexpr const char* DEBUG_TAG = "Videos";

    static void TriggerAction(const std::string& actionKey, const Parameters& parameters = {})
    {
        if (actionKey.empty())
            return Depembo::LogWarning(DEBUG_TAG, "[Videos] Flow action key is null or empty.");
        FlowManager::Instance()->TriggerAction(actionKey, parameters);
    }
};
}
