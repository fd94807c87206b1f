#pragma once

#include <vector>

namespace engine
{
enum class eLaunch
{
    BEFORE_FIRST_SCENE,
    AFTER_FIRST_SCENE,
};

// A call that runs once when the app starts: `static const LaunchHook s_Start(eLaunch::BEFORE_FIRST_SCENE, Begin);`. Those of one moment
// come in any order, so none counts on another.
class LaunchHook
{
public:
    LaunchHook(eLaunch moment, void (*call)());
    static void RunAll(eLaunch moment);

private:
    eLaunch m_Moment;
    void (*m_Call)();
};
}
