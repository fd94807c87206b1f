#pragma once

#include "engine/Engine.h"

namespace game
{
class UIButton;

// Makes something more of a press of the button beside it.
class UIButtonEffect : public Component
{
    ENGINE_CLASS(UIButtonEffect, Component)

public:
    virtual void OnButtonDown() = 0;
    virtual void OnButtonUp() = 0;
    virtual void OnButtonFire() = 0;
    virtual void OnButtonCancel() = 0;

protected:
    void OnCreate() override;

    // Its own when none is set.
    Ref<SceneObject> m_SceneObjectToEffect;
};

// Larger or smaller while it is pressed.
class UIButtonScaleEffect : public UIButtonEffect
{
    ENGINE_CLASS(UIButtonScaleEffect, UIButtonEffect)

public:
    void ResetSize() { OnButtonUp(); }

    void OnButtonDown() override { m_SceneObjectToEffect->SetLocalScale(m_DownScale); }
    void OnButtonUp() override { m_SceneObjectToEffect->SetLocalScale(m_InitialScale); }
    void OnButtonFire() override { OnButtonUp(); }
    void OnButtonCancel() override { OnButtonUp(); }

protected:
    void OnCreate() override;

private:
    Vector3 m_DownScale{1, 1, 1};
    // Of its own size, in place of the one above.
    bool m_UseScaleByFactor = false;
    float m_ScaleByFactor = 1;
    Vector3 m_InitialScale{1, 1, 1};
};

// Moves too.
class UIButtonScaleAndOffsetEffect : public UIButtonScaleEffect
{
    ENGINE_CLASS(UIButtonScaleAndOffsetEffect, UIButtonScaleEffect)

public:
    // When the object is where it rests.
    enum class eSetupTiming
    {
        AWAKE,
        START,
        LATE_START,
    };

    void OnButtonDown() override;
    void OnButtonUp() override;

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void RememberPosition() { m_InitialPosition = m_SceneObjectToEffect->LocalPosition(); }

    Vector3 m_Offset;
    eSetupTiming m_SetupTiming = eSetupTiming::AWAKE;
    Vector3 m_InitialPosition;
};
}
