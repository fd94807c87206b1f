#pragma once

#include "engine/Engine.h"

namespace game
{
// Puts an object where it was placed on the screen whose shape is nearest to this one.
class TransformToRatio : public Component
{
    ENGINE_CLASS(TransformToRatio, Component)

public:
    enum class eScreenRatio
    {
        iPhone_16_9,
        iPhone_16_10,
        iPhone_3_2,
        iPad_4_3,
    };
    static eScreenRatio GetClosestScreenRatio(int width, int height);

    struct sRatioValues
    {
        Vector2 m_ScreenSize{1, 1};
        Vector3 m_LocalPosition, m_LocalScale{1, 1, 1};
        ENGINE_RECORD(m_ScreenSize, m_LocalPosition, m_LocalScale)
    };

protected:
    void OnCreate() override;

private:
    std::vector<sRatioValues> m_RatioTransforms;
};
}
