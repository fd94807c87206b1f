#pragma once

#include "engine/Engine.h"

namespace game
{
// A bar of three pieces. The middle one grows until its content fits, and one end moves along.
class ScalableBox : public Component
{
    ENGINE_CLASS(ScalableBox, Component)

public:
    void UpdateBoxSize(float contentSize);

protected:
    void OnStart() override;

private:
    float Length(Ref<SceneObject> piece) const;

    Ref<SceneObject> m_LeftPiece, m_MiddlePiece, m_RightPiece;
    // At the growing end of the middle piece: the end of the bar goes there.
    Ref<SceneObject> m_ExpendAnchor;
    bool m_IsExpendingRight = true;
    bool m_ExpandVertically = false;
    // Otherwise the picture of the middle piece is repeated.
    bool m_StretchTexture = false;
    // Room around the content, as a share of it.
    float m_ExtraPct = 0.2f;
    // At the start, when above 0.
    float m_DefaultSize = 0;

    // Of both ends together, and of the middle piece before it has grown.
    float m_InitialSize = 0, m_MiddleSize = 0;
};
}
