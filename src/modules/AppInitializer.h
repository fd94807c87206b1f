#pragma once

#include "modules/ModuleInitializer.h"
#include "modules/ScriptableAction.h"

#include <deque>

namespace game
{
class InitializationScreen;

// Starts the app: one module in each frame, then the game, then the first screen. Nobody waits for a module, except for the
// last one.
class AppInitializer : public Component
{
    ENGINE_CLASS(AppInitializer, Component)

public:
    static constexpr const char* GAME_INITIALIZER = "Initialization/GameInitializer";

    // Whether the last frame has started one, and another may follow at once: nothing is to be seen until all stand.
    static bool IsStartingModules();

    // Shows the start-up screen, which goes by itself when the game stands.
    static void Show(Ref<InitializationScreen> original);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void StartNext();
    void InitializeGame();
    void OnReported(Ref<ScriptableInitializer> initializer);
    void OnFailed(Ref<ScriptableInitializer> initializer);
    void OnGameInitializerSuccess(Ref<ScriptableInitializer> initializer);

    std::vector<Ref<ModuleInitializer>> m_ModuleInitializers;
    std::vector<Ref<ScriptableAction>> m_PostInitializationActions;

    std::deque<Ref<ModuleInitializer>> m_QueuedInitializers;
    // The module that was started last, until it reports.
    Ref<ScriptableInitializer> m_CurrentInitializer;
    bool m_AreModulesOver = false;
};
}
