#pragma once

#include "engine/Engine.h"

namespace game
{
// A burst of stars or smoke. It comes from a pool and goes back when it has burnt out.
class Effect : public Component
{
    ENGINE_CLASS(Effect, Component)

public:
    // A free effect of this template, or a new one.
    static Ref<Effect> Play(std::string_view path, Vector3 position);

protected:
    void OnEnable() override;

private:
    Routine BurnOut();

    float m_Duration = 1;
    std::string m_Path;
};
}
