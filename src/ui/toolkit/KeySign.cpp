#include "ui/toolkit/KeySign.h"

#include "engine/canvas/Image.h"

namespace game
{
ENGINE_FIELDS(KeySign)

void KeySign::OnStart()
{
    // Of white, and as a part of the height of the sign.
    constexpr float LIGHT_FACE = 0.35f, RIM = 0.06f;
    // What the picture of a key makes of its colour below the face.
    constexpr float LIP = 0.72f;

    const Ref<Image> sign = Get<Image>(), key = Owner()->Parent() ? Owner()->Parent()->Get<Image>() : nullptr;
    if (!sign || !key)
        return;
    const Colour face = key->GetColour(), light = face.ToLight();
    if (0.2126f * light.r + 0.7152f * light.g + 0.0722f * light.b > LIGHT_FACE)
        sign->SetRim(RIM * sign->GetRect().height, (face * LIP).WithAlpha(1));
}
}
