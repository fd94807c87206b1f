/*
 * Lays four texts and an arrow around the device's own permission question, then asks for the
 * camera. The places are worked out once on creation, from the bounds that Permissions gives for
 * the question and its button. The request goes out when the view is loaded, and an answer that is
 * already known ends the view at once. Camera and microphone requests both end in
 * OnPermissionsComplete, which triggers the flow's close action.
 */
#include "platform/gate/PermissionsGuide.h"

#include "engine/physics/Collider.h"
#include "platform/Permissions.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(PermissionsGuide, m_Arrow, m_TopText, m_LeftText, m_RightText, m_BottomText, &PermissionsGuide::RequestMicPermission,
              &PermissionsGuide::OnPermissionsComplete)

using eMediaType = Permissions::eMediaType;

void PermissionsGuide::OnCreate()
{
    Super::OnCreate();
    PlaceTexts();
    PlaceArrow();
    // Without a flow manager to load the view, it loads itself with no parameters.
    if (FlowManager::IsInstanceNull())
        OnViewLoaded({});
}

// In the space between the question and the edges of the screen.
void PermissionsGuide::PlaceTexts()
{
    const Ref<Camera> camera = CameraManager::Instance()->GUICamera();
    const Vector3 low = camera->ViewportToWorld({0, 0, 0}), high = camera->ViewportToWorld({1, 1, 1});
    const Bounds question = Permissions::NativePopupBounds();
    const auto place = [](Ref<BoxCollider> text, Vector2 centre, Vector2 size)
    {
        text->Owner()->SetPosition({centre.x, centre.y, text->Owner()->Position().z});
        // A question that reaches past the screen's edge gives a negative size; with an edge at
        // 100 and the question up to 110, -10 becomes 10.
        text->SetSize({std::abs(size.x), std::abs(size.y), 1});
    };
    const float width = high.x - low.x, height = question.Size().y;
    // With the screen's top at 100 and the question's at 40, the text is centred at 70 and is 60
    // high.
    place(m_TopText, {0, (high.y + question.m_Max.y) / 2}, {width, high.y - question.m_Max.y});
    // The side texts are only as tall as the question, while those above and below take the full
    // width, so the four don't overlap.
    place(m_LeftText, {(low.x + question.m_Min.x) / 2, 0}, {question.m_Min.x - low.x, height});
    place(m_RightText, {(high.x + question.m_Max.x) / 2, 0}, {high.x - question.m_Max.x, height});
    place(m_BottomText, {0, (low.y + question.m_Min.y) / 2}, {width, question.m_Min.y - low.y});
}

void PermissionsGuide::PlaceArrow()
{
    if (!m_Arrow)
        return;
    const Bounds button = Permissions::NativeOkButtonBounds();
    m_Arrow->SetPosition({button.m_Min.x - 20, button.m_Min.y - 40, m_Arrow->Position().z});
    // Must follow the move, since the direction is taken from the arrow's new position.
    m_Arrow->SetUp(button.Centre() - m_Arrow->Position());
}

void PermissionsGuide::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    if (Permissions::GetDeviceStatus(eMediaType::CAMERA) != Permissions::eStatusType::UNKNOWN)
        OnPermissionsComplete();
    else
        Permissions::RequestPermission(eMediaType::CAMERA, Owner()->Name(), "OnPermissionsComplete");
}

// The answer comes back by the names of the object and the method, given as text, so a renamed
// method must be renamed here too.
void PermissionsGuide::RequestMicPermission() { Permissions::RequestPermission(eMediaType::MIC, Owner()->Name(), "OnPermissionsComplete"); }

void PermissionsGuide::OnPermissionsComplete() { FlowManager::Instance()->TriggerAction(FlowManager::FLOW_ACTION_CLOSE); }
}
