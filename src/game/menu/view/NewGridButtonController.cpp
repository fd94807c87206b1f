/*
 * Runs the button for a new layout together with four animations and a set of gears. Show wakes
 * the animations, pops up the panel and plays the appearing clips once; a timer then switches them
 * all to their loops. Hide only starts the shrinking, and the panel's callback puts animations and
 * gears to rest when that is done.
 */
#include "game/menu/view/NewGridButtonController.h"

#include "audio/PlaySound.h"
#include "core/animation/PemboAnimator.h"
#include "game/menu/view/MainMenuGear.h"
#include "game/menu/view/UIScaleButtonPanel.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(NewGridButtonController, m_NewBuilderButtonPanel, m_NewGridButton, m_ChuffyAnimation, m_BackGroundAnimation,
              m_WendleAnimation, m_RuskoAnimation, m_Gears)

namespace
{
constexpr const char *APPEAR = "Appear", *LOOP = "Loop";
}

std::array<Ref<PemboAnimator>, 4> NewGridButtonController::Animations() const
{
    return {m_WendleAnimation, m_ChuffyAnimation, m_RuskoAnimation, m_BackGroundAnimation};
}

void NewGridButtonController::OnCreate()
{
    m_NewBuilderButtonPanel->m_OnHidden = Bind(this, &NewGridButtonController::OnButtonHidden);
    for (const Ref<PemboAnimator>& animation : Animations())
        animation->Owner()->SetActive(false);
    m_AnimationTimer.m_IsHandlingPauseManager = true;
    m_AnimationTimer.m_OnDone = [this] { PlayLoopAnimation(); };
}

void NewGridButtonController::Show()
{
    // A panel that is still shrinking already counts as hidden, so Show can turn it round halfway.
    if (!m_NewBuilderButtonPanel->IsHidden())
        return;
    for (const Ref<PemboAnimator>& animation : Animations())
        animation->Owner()->SetActive(true);
    // The length of this one clip decides when all four go over to the loop.
    m_AnimationTimer.Start(m_WendleAnimation->GetAnimationClipLength(APPEAR));
    m_NewBuilderButtonPanel->Show();
    for (const Ref<PemboAnimator>& animation : Animations())
        animation->Play(APPEAR, {.m_WrapMode = eAnimationWrap::ONCE});
    PlaySound("QVBX_MM_PlusButton");
    for (const Ref<MainMenuGear>& gear : m_Gears)
        gear->Appear();
}

void NewGridButtonController::Hide()
{
    m_NewBuilderButtonPanel->Hide();
    // Otherwise the loops could start while the panel is still shrinking.
    m_AnimationTimer.Stop();
}

void NewGridButtonController::OnButtonHidden()
{
    for (const Ref<PemboAnimator>& animation : Animations())
    {
        animation->Stop();
        animation->Owner()->SetActive(false);
    }
    for (const Ref<MainMenuGear>& gear : m_Gears)
        gear->Stop();
}

void NewGridButtonController::PlayLoopAnimation()
{
    for (const Ref<PemboAnimator>& animation : Animations())
        animation->Play(LOOP, {.m_WrapMode = eAnimationWrap::LOOP});
}
}
