/*
 * Sorts the screen's width over height into one of five shapes and applies the entry listed for
 * that shape when the object starts. The initial transform is written first, so a shape without an
 * entry still leaves the object in a defined place. The later steps lay the entry's values over
 * it, fit the texts and switch objects; each looks the entry up through Present and does nothing
 * without one.
 */
#include "ui/widgets/layout/ScaleToDevice.h"

#include "engine/physics/Collider.h"
#include "engine/render/Screen.h"
#include "engine/text/TextMesh.h"
#include "ui/widgets/layout/ScaleToDeviceTextMeshFontSizeKeeper.h"

namespace game
{
ENGINE_FIELDS(ScaleToDevice, m_TextBoundingBox, m_InitialPosition, m_InitialRotation, m_InitialLocalScale, m_ScreenRatioTransforms)

ScaleToDevice::eScreenRatio ScaleToDevice::RatioOf(float aspect)
{
    using enum eScreenRatio;
    // The first limit reached decides, so they must fall: 1920 by 1080 gives 1.778 and is
    // iPhone_16_9. Below 1.5 everything is iPad_4_3.
    return aspect >= 2.165f   ? iPhone_X
           : aspect >= 1.775f ? iPhone_16_9
           : aspect >= 1.599f ? ratio_16_10
           : aspect >= 1.5f   ? iPhone_3_2
                              : iPad_4_3;
}

ScaleToDevice::eScreenRatio ScaleToDevice::ScreenRatio() { return RatioOf(float(Screen::Width()) / Screen::HEIGHT); }

const ScaleToDevice::ScreenRatioTransform* ScaleToDevice::Present() const
{
    const auto found = std::ranges::find(m_ScreenRatioTransforms, ScreenRatio(), &ScreenRatioTransform::m_ScreenRatio);
    return found == m_ScreenRatioTransforms.end() ? nullptr : &*found;
}

void ScaleToDevice::SetFontScale(float scale)
{
    // Without an entry for this screen the value is dropped. Texts take it up the next time
    // ResizeText runs.
    for (ScreenRatioTransform& entry : m_ScreenRatioTransforms)
        if (entry.m_ScreenRatio == ScreenRatio())
            entry.m_FontScale = scale;
}

void ScaleToDevice::OnStart()
{
    if (m_TextBoundingBox)
        m_BoundingBoxSize = m_TextBoundingBox->Size();
    SetInitialValues();
    ResizeReposition();
    ResizeText();
    Toggle();
}

void ScaleToDevice::SetInitialValues()
{
    Owner()->SetLocalScale(m_InitialLocalScale);
    Owner()->SetLocalPosition(m_InitialPosition);
    Owner()->SetLocalAngles(m_InitialRotation);
}

void ScaleToDevice::ResizeReposition()
{
    const ScreenRatioTransform* const present = Present();
    if (!present)
        return;
    // Goes from the initial values, not the current ones, so a second call doesn't scale or move
    // it twice.
    Owner()->SetLocalScale(m_InitialLocalScale * present->m_ScaleMultiplier);
    Owner()->SetLocalPosition(m_InitialPosition + present->m_PositionOffset);
    Owner()->SetLocalAngles(m_InitialRotation + present->m_RotationOffset);
}

void ScaleToDevice::ResizeText()
{
    const ScreenRatioTransform* const present = Present();
    if (!present)
        return;
    for (const Ref<TextMesh>& text : Owner()->GetAllBelow<TextMesh>())
    {
        const auto keeper = text->Get<ScaleToDeviceTextMeshFontSizeKeeper>();
        if (!keeper)
            continue;
        // Rounds down: a FontSize of 30 at 0.75 gives 22.5 and becomes 22.
        text->SetFontSize(int(std::floor(present->m_FontScale * float(keeper->FontSize))));
        if (const auto placed = keeper->GetTransform(ScreenRatio()))
        {
            text->Owner()->SetLocalPosition(placed->position);
            text->Owner()->SetLocalAngles(placed->rotation);
        }
        const auto box = text->Get<BoxCollider>();
        const auto boxed = keeper->GetBoxColliderTransform(ScreenRatio());
        if (!box || !boxed)
            continue;
        // Even where the common box gives the size, the keeper needs an entry, since the centre
        // comes from there.
        box->SetSize(m_TextBoundingBox ? m_BoundingBoxSize * present->m_ScaleMultiplier : boxed->scale);
        box->SetCentre(boxed->position);
    }
}

void ScaleToDevice::Toggle()
{
    const ScreenRatioTransform* const present = Present();
    if (!present)
        return;
    // Off comes before on, so an object in both lists ends up on.
    for (const Ref<SceneObject>& object : present->m_ObjectsToToggleOff)
        object->SetActive(false);
    for (const Ref<SceneObject>& object : present->m_ObjectsToToggleOn)
        object->SetActive(true);
}
}
