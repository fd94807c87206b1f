#pragma once

#include "engine/Engine.h"
#include "engine/render/Renderer.h"

namespace game
{
class BasicTrain;

// Lets an engine's cape flutter as fast as it drives.
class CapeController : public Component
{
    ENGINE_CLASS(CapeController, Component)

protected:
    void OnFrame() override;

private:
    static constexpr float SPEED_AMPLIFICATION = 7;

    Ref<Renderer> m_CapRenderer;
    Ref<BasicTrain> m_Train;
};
}
