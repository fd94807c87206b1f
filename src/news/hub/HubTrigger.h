#pragma once

#include "engine/base/PerRun.h"

namespace game
{
// How the card that is shown was opened.
enum class eHubTrigger
{
    NONE,
    // It came by itself.
    AUTOMATIC,
    HUB_BUTTON_TAPPED,
};

inline eHubTrigger& HubTrigger()
{
    static engine::PerRun<eHubTrigger> s_Trigger;
    return *s_Trigger;
}
}
