#pragma once

#include "ui/flow/View.h"

namespace engine
{
class BoxCollider;
}

namespace game
{
// Says what the device's question for the camera is about, in texts around it, and closes with the answer.
class PermissionsGuide : public View
{
    ENGINE_CLASS(PermissionsGuide, View)

public:
    void OnViewLoaded(const Parameters& parameters) override;
    // For a button.
    void RequestMicPermission();

protected:
    void OnCreate() override;

private:
    void PlaceTexts();
    void PlaceArrow();
    // From the device.
    void OnPermissionsComplete();

    // Each fills the space on its side of the question.
    Ref<BoxCollider> m_TopText, m_LeftText, m_RightText, m_BottomText;
    // Points at the button that agrees.
    Ref<SceneObject> m_Arrow;
};
}
