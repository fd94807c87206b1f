#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Text.h"

namespace game
{
// Shows the trusted clock over the whole screen: green as long as it is trusted, else red.
class ValidatedTimeDebugGUI : public Component
{
    ENGINE_CLASS(ValidatedTimeDebugGUI, Component)

protected:
    void OnFrame() override;

private:
    Ref<Text> m_Text;
};
}
