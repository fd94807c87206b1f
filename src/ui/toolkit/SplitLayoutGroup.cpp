/*
 * Splits the parent's width, less the spacing, between two halves and derives their height from
 * the shape of a picture. That shape is read once, on creation. CalculateLayout uses it to
 * announce the preferred height, and SetLayout uses it to size the halves after the base class has
 * placed the children.
 */
#include "ui/toolkit/SplitLayoutGroup.h"

#include "engine/canvas/LayoutElement.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(SplitLayoutGroup, m_Image, m_ParentRectTransform, m_LeftTransform, m_RightTransform, m_LeftChildren, m_RightChildren,
              m_WidthRatio, m_DefaultInverseRatio)

namespace
{
float CountActive(const std::vector<Ref<RectTransform>>& children)
{
    return float(std::ranges::count_if(children, [](const auto& child) { return child && child->Owner()->IsActive(); }));
}

void Resize(Ref<RectTransform> rect, Vector2 size)
{
    if (rect)
        rect->SetSize(size);
}
}

float SplitLayoutGroup::GetNativeImageInverseAspectRatio(Ref<Image> image, float defaultInverseRatio)
{
    // Without a texture the size is 0 by 0, which leads to the default and avoids a division by 0.
    const Vector2 size = image && image->GetSprite().m_Texture ? image->GetSprite().SizeInPixels() : Vector2();
    return size.x > 0 ? size.y / size.x : defaultInverseRatio;
}

void SplitLayoutGroup::OnCreate()
{
    Super::OnCreate();
    m_ImageAspectRatio = GetNativeImageInverseAspectRatio(m_Image, m_DefaultInverseRatio);
}

void SplitLayoutGroup::OnRectChanged()
{
    Super::OnRectChanged();
    CalculateLayout(eAxis::VERTICAL);
}

Vector2 SplitLayoutGroup::SizeWith(float ratio) const
{
    // With a parent 1000 wide, a spacing of 20, a ratio of 0.75 and a picture half as high as
    // wide, this gives 735 by 367.5.
    const float width = (m_ParentRectTransform->Size().x - Spacing()) * ratio;
    return {width, width * m_ImageAspectRatio};
}

void SplitLayoutGroup::CalculateLayout(eAxis axis)
{
    const Ref<LayoutElement> element = Get<LayoutElement>();
    if (axis == eAxis::VERTICAL && element && m_ParentRectTransform)
        element->SetPreferredHeight(SizeWith(m_WidthRatio).y);
    Super::CalculateLayout(axis);
}

void SplitLayoutGroup::SetLayout(eAxis axis)
{
    Super::SetLayout(axis);
    UpdateTransformSizes();
}

void SplitLayoutGroup::UpdateTransformSizes()
{
    const float left = CountActive(m_LeftChildren), right = CountActive(m_RightChildren);
    // When nothing is shown on either side, the halves keep the sizes they had.
    if (!m_ParentRectTransform || left + right == 0)
        return;
    // With the left half empty and 1 of 2 children active on the right, the ratio is 1 / (2 * 2) =
    // 0.25; with both active it is 2 / 4 = 0.5.
    const auto all = [](const auto& children) { return float(children.size()); };
    // One alone is as high as its share of the children makes it.
    const float ratio = left == 0    ? right / (all(m_RightChildren) * all(m_RightChildren))
                        : right == 0 ? left / (all(m_LeftChildren) * all(m_LeftChildren))
                                     : m_WidthRatio;
    const Vector2 size = SizeWith(ratio);
    const float width = m_ParentRectTransform->Size().x;
    // A lone half takes the whole width, spacing included, so its ratio counts only for the
    // height.
    Resize(m_LeftTransform, {left == 0 ? 0 : right == 0 ? width : size.x, size.y});
    Resize(m_RightTransform, {right == 0 ? 0 : left == 0 ? width : width - Spacing() - size.x, size.y});
}
}
