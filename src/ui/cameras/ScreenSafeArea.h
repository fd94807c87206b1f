#pragma once

#include "engine/base/Rect.h"

namespace game
{
// The part of the screen without notches and round corners, in pixels or as a share of the screen. The symmetric values keep
// as much free on both sides as the wider side needs, so that what is centred stays centred.
class ScreenSafeArea
{
public:
    // What is lost to the left and below.
    static engine::Vector2 Insets();
    static engine::Vector2 Size();
    static engine::Vector2 NormalizedInsets();
    static engine::Vector2 NormalizedSize();
    static engine::Vector2 SymmetricInsets();
    static engine::Vector2 NormalizedSymmetricInsets();
    static engine::Vector2 NormalizedSymmetricSize();
};
}
