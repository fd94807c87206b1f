/*
 * Keeps a touch blocker's collider as large as its rectangle, drops the second tap beside a card,
 * and ties a canvas to a camera.
 */
#include "ui/toolkit/CanvasHelpers.h"

#include "engine/canvas/Canvas.h"
#include "engine/physics/Collider.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(PUIMask)
ENGINE_FIELDS(PUIRectMask2D)
ENGINE_FIELDS(PUIScrollRect)
ENGINE_FIELDS(PUITouchBlocker)
ENGINE_FIELDS(BesideCardButton)
ENGINE_FIELDS(PemboUICanvasSetup, m_CameraToAttachTo)

void PUITouchBlocker::MatchSize()
{
    const Ref<BoxCollider> box = Get<BoxCollider>();
    const Ref<RectTransform> rect = Get<RectTransform>();
    if (box && rect)
        box->SetSize({rect->Size().x, rect->Size().y, 0});
}

void BesideCardButton::OnEnable()
{
    Super::OnEnable();
    // Counts from each time the button appears, not only the first.
    m_SecondTap.Expect();
}

void BesideCardButton::OnPointerClick(sPointer& pointer)
{
    // The base class never hears of a swallowed tap, so nothing is released by it.
    if (!m_SecondTap.IsExpected())
        Super::OnPointerClick(pointer);
}

void PemboUICanvasSetup::OnEnable()
{
    const Ref<Canvas> canvas = Get<Canvas>();
    if (!canvas)
        return;
    const Ref<CameraManager> cameras = CameraManager::Instance();
    canvas->SetWorldCamera(m_CameraToAttachTo == eCameraTypes::GUI ? cameras->GUICamera() : cameras->MainCamera());
    canvas->SetMode(eCanvasMode::CAMERA);
}
}
