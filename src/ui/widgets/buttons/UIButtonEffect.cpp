/*
 * Changes the scale of an object, and in one class its position too, while the button beside it is
 * pressed. The base class ties the button's events to virtual methods; in both effects release,
 * firing and cancelling end in OnButtonUp, which puts back what was noted at setup.
 */
#include "ui/widgets/buttons/UIButtonEffect.h"

#include "core/time/DelayCall.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(UIButtonEffect, m_SceneObjectToEffect)
ENGINE_FIELDS(UIButtonScaleEffect, m_DownScale, m_UseScaleByFactor, m_ScaleByFactor)
ENGINE_FIELDS(UIButtonScaleAndOffsetEffect, m_Offset, m_SetupTiming)

void UIButtonEffect::OnCreate()
{
    if (!m_SceneObjectToEffect)
        m_SceneObjectToEffect = Owner();
    const Ref<UIButton> button = Get<UIButton>();
    button->ButtonDownResponse.Add(this, &UIButtonEffect::OnButtonDown);
    button->ButtonUpResponse.Add(this, &UIButtonEffect::OnButtonCancel);
    button->ButtonFiredResponse.Add(this, &UIButtonEffect::OnButtonFire);
    button->ButtonCancelResponse.Add(this, &UIButtonEffect::OnButtonCancel);
}

void UIButtonScaleEffect::OnCreate()
{
    // Comes first because it fills in m_SceneObjectToEffect, which is read next.
    Super::OnCreate();
    m_InitialScale = m_SceneObjectToEffect->LocalScale();
    // Replaces the m_DownScale that was set: a scale of 2 and a factor of 0.9 give 1.8.
    if (m_UseScaleByFactor)
        m_DownScale = m_InitialScale * m_ScaleByFactor;
}

void UIButtonScaleAndOffsetEffect::OnCreate()
{
    Super::OnCreate();
    if (m_SetupTiming == eSetupTiming::AWAKE)
        RememberPosition();
}

void UIButtonScaleAndOffsetEffect::OnStart()
{
    // The offset is added to the place noted, so an object that is still being moved at the start
    // needs a later time.
    if (m_SetupTiming == eSetupTiming::START)
        RememberPosition();
    else if (m_SetupTiming == eSetupTiming::LATE_START)
        DelayCall::ByOneFrame(this, &UIButtonScaleAndOffsetEffect::RememberPosition);
}

void UIButtonScaleAndOffsetEffect::OnButtonDown()
{
    m_SceneObjectToEffect->SetLocalPosition(m_InitialPosition + m_Offset);
    Super::OnButtonDown();
}

void UIButtonScaleAndOffsetEffect::OnButtonUp()
{
    m_SceneObjectToEffect->SetLocalPosition(m_InitialPosition);
    Super::OnButtonUp();
}
}
