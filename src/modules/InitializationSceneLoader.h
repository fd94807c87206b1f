#pragma once

namespace game
{
// Brings the initialization scene in when the app was started from another one.
class InitializationSceneLoader
{
public:
    static constexpr int INITIALIZATION_SCENE_BUILD_INDEX = 0;

    static bool IsEnabled();
    static void SetEnabled(bool isEnabled);
    static void InitializeOnLoad();
};
}
