/*
 * Plays effects from a pool kept per template path. Activating an effect runs OnEnable, which
 * starts the timer that later returns it to the pool and hides it.
 */
#include "tests/engine/sample/Effect.h"

namespace game
{
ENGINE_FIELDS(Effect, m_Duration)

namespace
{
PerRun<std::map<std::string, std::vector<Ref<Effect>>, std::less<>>> s_Free;
}

Ref<Effect> Effect::Play(std::string_view path, Vector3 position)
{
    auto& free = (*s_Free)[std::string(path)];
    // Pooled effects may have been destroyed meanwhile.
    std::erase(free, nullptr);
    Ref<Effect> effect;
    if (free.empty())
        effect = Instantiate(Load<Effect>(path));
    else
    {
        effect = free.back();
        free.pop_back();
    }
    // BurnOut uses this path to find the right pool.
    effect->m_Path = path;
    effect->Owner()->SetPosition(position);
    effect->Owner()->SetActive(true);
    return effect;
}

void Effect::OnEnable() { Start(BurnOut()); }

Routine Effect::BurnOut()
{
    co_yield Seconds(m_Duration);
    (*s_Free)[m_Path].push_back(this);
    Owner()->SetActive(false);
}
}
