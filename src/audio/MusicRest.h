#pragma once

#include "engine/Engine.h"

namespace game
{
// The music rests as long as this is on, so that a film is heard alone. One that somebody has paused before stays so.
class MusicRest : public Component
{
    ENGINE_CLASS(MusicRest, Component)

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnAppFocus(bool isFocused) override;

private:
    bool m_HasPaused = false;
};
}
