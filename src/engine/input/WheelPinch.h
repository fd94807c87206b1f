#pragma once

#include "engine/input/Contacts.h"

namespace engine
{
// Two fingers that stand in for the wheel of the mouse. They come down left and right of the pointer, slide apart or together
// while the wheel turns, and are lifted soon after.
class WheelPinch
{
public:
    void Turn(float notches, Vector2 pointer, Contacts& contacts);
    void Update(float seconds, Contacts& contacts);
    void End(Contacts& contacts);

private:
    bool m_IsDown = false;
    Vector2 m_Centre;
    // From the pointer to each finger: now, and where the wheel leads them.
    float m_Reach = 0, m_Goal = 0;
    float m_IdleSeconds = 0;
};
}
