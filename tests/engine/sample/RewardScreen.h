#pragma once

#include "engine/Engine.h"

namespace game
{
class Sound;

// Shown when a layout is finished: the bag drops in, opens, and the prizes come out one by one.
class RewardScreen : public Component
{
    ENGINE_CLASS(RewardScreen, Component)

public:
    Event<> Closed;

    void Show();
    void OnContinueTapped();

private:
    Routine Run();
    Routine DropBag(float height);

    Ref<SceneObject> m_Bag;
    std::vector<Ref<SceneObject>> m_Prizes;
    Ref<Sound> m_Fanfare;
    float m_Pause = 0.5f;

    bool m_IsContinueTapped = false;
};
}
