#pragma once

#include "engine/canvas/Image.h"
#include "ui/toolkit/IPUIButton.h"

namespace game
{
// A picture on a canvas screen.
class PUIImage : public Image, public IPUIElement
{
    ENGINE_CLASS(PUIImage, Image)

public:
    // All of it. None changes nothing.
    void SetTexture(Held<Texture> texture);
};
}
