#pragma once

#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
// A little gear that flies out from behind the button for a new layout, and turns there.
class MainMenuGear : public Component
{
    ENGINE_CLASS(MainMenuGear, Component)

public:
    void Appear();
    void Stop();

protected:
    void OnCreate() override;
    void OnDestroy() override { Tweens::KillOf(this); }

private:
    Vector3 m_LoopingPos;
    Ref<SceneObject> m_Gear, m_GearParent;
};
}
