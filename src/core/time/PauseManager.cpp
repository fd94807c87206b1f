/*
 * Stops tweens and clips for a pause, sets them going afterwards and tells the rest of the game.
 * The flag is set before the listeners hear of a pause and dropped after they hear of its end, so
 * they find IsPaused true both times.
 */
#include "core/time/PauseManager.h"

#include "core/time/PausableComponent.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/tween/Tween.h"

namespace game
{
namespace
{
// They outlive the manager.
PerRun<Event<>> s_Paused, s_Resumed;
}

Event<>& PauseManager::Paused() { return *s_Paused; }
Event<>& PauseManager::Resumed() { return *s_Resumed; }

void PauseManager::Pause()
{
    if (m_IsPaused)
        return;
    HoldAnimations();
    Paused().Raise();
    m_IsPaused = true;
    m_Listeners.Walk([](PausableComponent& pausable) { pausable.PauseBegin(); });
}

void PauseManager::Resume()
{
    if (!m_IsPaused)
        return;
    m_Listeners.Walk([](PausableComponent& pausable) { pausable.PauseEnd(); });
    m_IsPaused = false;
    ResumeAnimations();
    Resumed().Raise();
}

void PauseManager::HoldAnimations()
{
    Tweens::PauseAll();
    for (const Ref<ClipPlayer>& player : FindAll<ClipPlayer>())
        if (player->IsPlaying() && player->IsEnabled())
        {
            player->SetEnabled(false);
            m_Animations.push_back(player);
        }
}

void PauseManager::ResumeAnimations()
{
    Tweens::ResumeAll();
    for (const Ref<ClipPlayer>& player : std::exchange(m_Animations, {}))
        if (player)
            player->SetEnabled(true);
}

void PauseManager::Clear()
{
    Singleton::Clear();
    ClearAll();
    // The held clips are known to this object alone, so they must go on now. Resumed is not
    // raised.
    if (m_IsPaused)
        ResumeAnimations();
}
}
