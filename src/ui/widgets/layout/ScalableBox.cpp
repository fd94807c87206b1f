/*
 * Fits a bar around its content. OnStart measures the pieces before anything is scaled, and
 * UpdateBoxSize reckons the middle piece from that.
 */
#include "ui/widgets/layout/ScalableBox.h"

#include "engine/render/Renderer.h"

namespace game
{
ENGINE_FIELDS(ScalableBox, m_ExtraPct, m_DefaultSize, m_LeftPiece, m_MiddlePiece, m_RightPiece, m_ExpendAnchor, m_IsExpendingRight,
              m_StretchTexture, m_ExpandVertically)

float ScalableBox::Length(Ref<SceneObject> piece) const
{
    const Vector3 size = piece->GetBelow<Renderer>()->WorldBounds().Size();
    return m_ExpandVertically ? size.y : size.x;
}

void ScalableBox::OnStart()
{
    m_InitialSize = Length(m_LeftPiece) + Length(m_RightPiece);
    m_MiddleSize = Length(m_MiddlePiece);
    if (m_DefaultSize > 0)
        UpdateBoxSize(m_DefaultSize);
}

void ScalableBox::UpdateBoxSize(float contentSize)
{
    // Content of 10 with 0.2 extra needs 12; ends of 4 leave 8, so a middle of 2 grows to 4.
    // Content that fits into the ends gives 0. Call it only after OnStart: until then the middle
    // size, the divisor, is 0.
    float growth = std::max((1 + m_ExtraPct) * contentSize - m_InitialSize, 0.0f) / m_MiddleSize;
    if (!m_StretchTexture && growth > 0)
    {
        // Rounded up to whole repeats of the picture: 3.4 becomes 4.
        growth = std::ceil(growth);
        const Ref<Material> material = m_MiddlePiece->GetBelow<Renderer>()->OwnMaterial();
        material->SetTexturePart("_MainTex", {growth, material->TextureScale().y}, material->TextureOffset());
    }
    const Vector3 scale = m_MiddlePiece->LocalScale();
    // Comes before the end is placed, as the anchor moves with the growing piece.
    m_MiddlePiece->SetLocalScale({growth, scale.y, scale.z});
    (m_IsExpendingRight ? m_RightPiece : m_LeftPiece)->SetPosition(m_ExpendAnchor->Position());
}
}
