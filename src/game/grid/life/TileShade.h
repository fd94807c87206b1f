#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"

#include <optional>

namespace engine
{
class MeshRenderer;
}

namespace game
{
// Makes the ground of every second tile a little darker, by its place in the layout, so that a meadow still shows its tiles.
class TileShade : public Component
{
    ENGINE_CLASS(TileShade, Component)

protected:
    void OnCreate() override;
    // After whatever moves pieces.
    void OnLateFrame() override;

private:
    bool IsDark() const;

    Ref<MeshRenderer> m_Ground;
    // Its own colour, which a copy takes along.
    Colour m_Light{0, 0, 0, 0};
    // None: one that was made at its place has never moved.
    std::optional<std::uint32_t> m_Version;
};
}
