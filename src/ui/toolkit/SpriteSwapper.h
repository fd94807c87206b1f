#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Image.h"

namespace game
{
// Shows one of several pictures after the other, in a circle.
class SpriteSwapper : public Component
{
    ENGINE_CLASS(SpriteSwapper, Component)

public:
    void Next() { Move(1); }
    void Previous() { Move(-1); }
    // Shows the present one. One that is missing leaves what is there.
    void UpdateImage();

    // Never below 0.
    static constexpr int Modulo(int x, int n) { return (x % n + n) % n; }

protected:
    void OnDestroy() override { m_Sprites.clear(); }

private:
    void Move(int steps);

    Ref<Image> m_Image;
    std::vector<sSprite> m_Sprites;
    int m_Index = 0;
};
}
