/*
 * Gathers hooks as they are constructed and later runs those of one moment.
 */
#include "engine/scene/LaunchHook.h"

#include "engine/base/Object.h"

namespace engine
{
namespace
{
std::vector<LaunchHook>& Hooks()
{
    // Created on first use, as static hooks elsewhere may be constructed before this file's own
    // statics.
    static std::vector<LaunchHook> s_Hooks;
    return s_Hooks;
}
}

LaunchHook::LaunchHook(eLaunch moment, void (*call)()) : m_Moment(moment), m_Call(call) { Hooks().push_back(*this); }

void LaunchHook::RunAll(eLaunch moment)
{
    for (const LaunchHook& hook : Hooks())
        if (hook.m_Moment == moment)
            Guarded(nullptr, "launch hook", hook.m_Call);
}
}
