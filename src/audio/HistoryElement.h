#pragma once

#include "audio/ManagedVoiceover.h"
#include "engine/canvas/Text.h"

namespace game
{
// A row of a list that tells what was said when.
class HistoryElement : public Component
{
    ENGINE_CLASS(HistoryElement, Component)

public:
    // Now.
    void Setup(const ManagedVoiceover& voiceover);

private:
    Ref<Text> m_VOName, m_TimeStamp;
};
}
