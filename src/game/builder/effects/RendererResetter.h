#pragma once

#include "engine/Engine.h"
#include "engine/render/Renderer.h"

namespace game
{
// Has a renderer take its own settings anew, together with all others, whenever one more joins them. For graphics drivers that forget
// them when things appear late; no screen needs it today.
class RendererResetter : public Component
{
    ENGINE_CLASS(RendererResetter, Component)

public:
    void Initialize(Ref<Renderer> renderer);
    void Reset() const;

protected:
    void OnDestroy() override;

private:
    Ref<Renderer> m_Renderer;
};
}
