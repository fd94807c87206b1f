#pragma once

#include "engine/Engine.h"
#include "engine/render/Renderer.h"

namespace game
{
// Shows the picture of a blueprint, which was drawn when the game was installed.
class BluePrintMapRenderer : public Component
{
    ENGINE_CLASS(BluePrintMapRenderer, Component)

public:
    // Without a picture it stays as it is.
    void SetBlueprintTexture(const std::string& packName, const std::string& imageId);

private:
    Ref<Renderer> m_BlueprintMapRenderer;
};
}
