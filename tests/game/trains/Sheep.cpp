/*
 * Plays a sound, then holds the arriving train for m_Seconds.
 */
#include "tests/game/trains/Sheep.h"

#include "audio/PlaySound.h"

namespace game
{
ENGINE_FIELDS(Sheep, m_Zone, m_Seconds)

void Sheep::StopTrain(Ref<BasicTrain> train)
{
    PlaySound("QVBX_UI_Checkmark_1");
    train->Hold("sheep", m_Seconds);
}
}
