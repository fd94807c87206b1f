/*
 * Multiplies the visible size by a scaler per axis: 10 by 5 with {2, 1} counts as 20 by 5.
 */
#include "news/drawer/ResettableRepositionToResizeCam.h"

namespace game
{
ENGINE_FIELDS(ResettableRepositionToResizeCam, m_Scaler)

Vector2 ResettableRepositionToResizeCam::VisibleSize() const
{
    const Vector2 size = Super::VisibleSize();
    return {size.x * m_Scaler.x, size.y * m_Scaler.y};
}
}
