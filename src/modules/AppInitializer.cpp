/*
 * Takes the app from its list of modules to the first screen. OnFrame starts one queued module per
 * frame, then waits until m_CurrentInitializer is empty, and then sets up the game once. When the
 * game succeeds, the start-up screen is hidden and the follow-up actions run in their order.
 */
#include "modules/AppInitializer.h"

#include "modules/GameInitializer.h"
#include "modules/InitializationScreen.h"

namespace game
{
ENGINE_FIELDS(AppInitializer, m_ModuleInitializers, m_PostInitializationActions)

namespace
{
PerRun<Ref<InitializationScreen>> s_InitializationScreen;
PerRun<std::uint64_t> s_LastModuleFrame;

void Remove(Ref<InitializationScreen> screen) { Destroy(screen->Owner()); }
}

bool AppInitializer::IsStartingModules() { return *s_LastModuleFrame == World::Current().FrameCount(); }

void AppInitializer::OnCreate() { m_QueuedInitializers.assign(m_ModuleInitializers.begin(), m_ModuleInitializers.end()); }

void AppInitializer::OnFrame()
{
    if (m_AreModulesOver)
        return;
    if (!m_QueuedInitializers.empty())
        return StartNext();
    // Reached only with an empty queue, so it is the last module that holds up the game's set-up.
    if (m_CurrentInitializer)
        return;
    // Set first, so that a set-up that throws is not tried again in the next frame.
    m_AreModulesOver = true;
    Guarded(this, "the game's set-up", [this] { InitializeGame(); });
}

void AppInitializer::StartNext()
{
    *s_LastModuleFrame = World::Current().FrameCount();
    const Ref<ModuleInitializer> module = m_QueuedInitializers.front();
    m_QueuedInitializers.pop_front();
    // Set, like the listeners below, before Initialize, because a module may report while that
    // call is still running.
    m_CurrentInitializer = module;
    if (!module)
        return;
    module->Failed.AddOnce(this, &AppInitializer::OnFailed);
    module->Succeeded.AddOnce(this, &AppInitializer::OnReported);
    module->Initialize();
    // A module that announces no report, such as a disabled one by default, counts as done at
    // once. Otherwise the start would wait for it forever if it came last.
    if (!module->IsReporting())
        OnReported(module);
}

// A late report of an earlier module says nothing about the one that the start waits for.
void AppInitializer::OnReported(Ref<ScriptableInitializer> initializer)
{
    if (initializer == m_CurrentInitializer)
        m_CurrentInitializer = nullptr;
}

void AppInitializer::OnFailed(Ref<ScriptableInitializer> initializer)
{
    // After a halting failure m_CurrentInitializer stays set, which stops the start for good if
    // that module was the last.
    if (!initializer->HaltOnFailure())
        OnReported(initializer);
}

void AppInitializer::InitializeGame()
{
    if (const auto game = Load<GameInitializer>(GAME_INITIALIZER))
    {
        game->Succeeded.AddOnce(this, &AppInitializer::OnGameInitializerSuccess);
        game->Initialize();
        return;
    }
    // A missing game initializer does not stop the start; the screen still goes and the actions
    // still run.
    LogWarning("Missing GameInitializer (\"Resources/" + std::string(GAME_INITIALIZER) + "\").");
    OnGameInitializerSuccess({});
}

void AppInitializer::OnGameInitializerSuccess(Ref<ScriptableInitializer>)
{
    if (*s_InitializationScreen)
        (*s_InitializationScreen)->Hide();
    for (const Ref<ScriptableAction>& action : m_PostInitializationActions)
        if (action)
            action->Invoke();
}

void AppInitializer::Show(Ref<InitializationScreen> original)
{
    const Ref<InitializationScreen> screen = Instantiate(original);
    *s_InitializationScreen = screen;
    // Hiding the screen raises Hidden, and that destroys the object it sits on.
    screen->Hidden.Add(screen, &Remove);
    screen->Show();
}
}
