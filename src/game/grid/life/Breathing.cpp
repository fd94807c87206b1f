/*
 * Sets the width and depth of its object from the game's clock in each frame, except during a
 * pause.
 */
#include "game/grid/life/Breathing.h"

#include "core/time/PauseManager.h"

#include <numbers>

namespace game
{
ENGINE_FIELDS(Breathing, m_Seconds, m_Smallest, m_Largest)

void Breathing::OnFrame()
{
    if (PauseManager::IsPaused())
        return;
    const double turns = GameTime() / std::max(m_Seconds, 0.01f);
    // With 3 seconds, 0.75 s is a quarter turn: full is 0.5 and the size 0.95.
    const float full = 0.5f - 0.5f * float(std::cos((turns - std::floor(turns)) * 2 * std::numbers::pi));
    const float size = Lerp(m_Smallest, m_Largest, full);
    Owner()->SetLocalScale({size, 1, size});
}
}
