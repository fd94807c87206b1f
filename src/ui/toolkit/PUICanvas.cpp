/*
 * Gives a canvas without a camera of its own the shared one, and sets its mode and depth when
 * enabled. m_Canvas stays empty for a canvas with its own camera, and that is what keeps OnEnable
 * and SetDepth from touching it. Touch depends on the canvas group, not on m_Canvas.
 */
#include "ui/toolkit/PUICanvas.h"

#include "engine/canvas/CanvasGroup.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(PUICanvas, m_RenderModeOnEnable)

Ref<Camera> PUICanvas::GetCamera() { return CameraManager::IsInstanceNull() ? Camera::Main() : CameraManager::Instance()->GUICamera(); }

void PUICanvas::OnCreate()
{
    const Ref<Canvas> canvas = Get<Canvas>();
    if (!canvas || canvas->HasOwnCamera())
        return;
    m_Canvas = canvas;
    m_Canvas->SetWorldCamera(GetCamera());
}

void PUICanvas::OnEnable()
{
    if (m_Canvas)
        m_Canvas->SetMode(m_RenderModeOnEnable);
    SetDepth(0);
}

void PUICanvas::SetDepth(float depth)
{
    if (!m_Canvas)
        return;
    const Vector3 place = Owner()->LocalPosition();
    Owner()->SetLocalPosition({place.x, place.y, depth});
}

bool PUICanvas::IsTouchable() const
{
    const Ref<CanvasGroup> group = Get<CanvasGroup>();
    return !group || group->BlocksRaycasts();
}

void PUICanvas::SetTouchable(bool isTouchable)
{
    // Without a group nothing changes, and IsTouchable goes on answering true.
    if (const Ref<CanvasGroup> group = Get<CanvasGroup>())
        group->SetBlocksRaycasts(isTouchable);
}
}
