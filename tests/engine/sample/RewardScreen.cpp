/*
 * Runs the reward sequence as one routine: hide the prizes, drop the bag, reveal the prizes one by
 * one, then wait for the tap before closing. Closed is raised last, when the screen is already
 * hidden.
 */
#include "tests/engine/sample/RewardScreen.h"

#include "tests/engine/sample/Effect.h"
#include "tests/engine/sample/Sound.h"

namespace game
{
ENGINE_FIELDS(RewardScreen, m_Bag, m_Prizes, m_Fanfare, m_Pause, &RewardScreen::OnContinueTapped)

void RewardScreen::Show()
{
    Owner()->SetActive(true);
    Start(Run());
}

void RewardScreen::OnContinueTapped() { m_IsContinueTapped = true; }

Routine RewardScreen::Run()
{
    for (const Ref<SceneObject>& prize : m_Prizes)
        prize->SetActive(false);
    co_yield DropBag(3);
    m_Fanfare->Play();
    for (Ref<SceneObject> prize : m_Prizes)
    {
        co_yield Seconds(m_Pause);
        prize->SetActive(true);
        Effect::Play("Effects/Stars", prize->Position());
    }
    co_yield Until([this] { return m_IsContinueTapped; });
    Owner()->SetActive(false);
    Closed.Raise();
}

Routine RewardScreen::DropBag(float height)
{
    // At 6 units a second, a height of 3 takes half a second.
    for (; height > 0; height -= 6 * FrameTime())
    {
        m_Bag->SetLocalPosition({0, height, 0});
        co_yield NextFrame();
    }
    // The last step rarely lands on exactly 0.
    m_Bag->SetLocalPosition({});
}
}
