#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RowLayoutGroup.h"

namespace game
{
// Parts a row between a picture, whose shape says how high the row is, and what lies beside it. A half of which nothing is shown
// leaves its room to the other one. Its object has a layout element, too.
class SplitLayoutGroup : public HorizontalLayoutGroup
{
    ENGINE_CLASS(SplitLayoutGroup, HorizontalLayoutGroup)

public:
    void CalculateLayout(eAxis axis) override;
    void SetLayout(eAxis axis) override;

    // Its height by its width.
    static float GetNativeImageInverseAspectRatio(Ref<Image> image, float defaultInverseRatio);

protected:
    void OnCreate() override;
    void OnRectChanged() override;

private:
    // Of the left half, with this share of the width.
    Vector2 SizeWith(float ratio) const;
    void UpdateTransformSizes();

    Ref<Image> m_Image;
    // Whose width is parted.
    Ref<RectTransform> m_ParentRectTransform;
    Ref<RectTransform> m_LeftTransform, m_RightTransform;
    std::vector<Ref<RectTransform>> m_LeftChildren, m_RightChildren;
    float m_WidthRatio = 0.75f;
    // Without a picture.
    float m_DefaultInverseRatio = 0;

    float m_ImageAspectRatio = 0;
};
}
