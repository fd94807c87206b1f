/*
 * Translates turns of the wheel into reports of two fingers. Turn() puts them down if needed and
 * sets their goal, Update() slides them towards it in each frame, and End() lifts them, at the
 * latest after a short rest.
 */
#include "engine/input/WheelPinch.h"

#include <algorithm>

namespace engine
{
namespace
{
constexpr sSource LEFT{eSource::PINCH, 0}, RIGHT{eSource::PINCH, 1};
// In pixels. Beyond the ends the fingers are lifted and begin anew, as those of a hand do.
constexpr float FIRST_REACH = 70, SHORTEST_REACH = 20, LONGEST_REACH = 250;
constexpr float GROWTH_PER_NOTCH = 1.15f;
// Of the way that is left, in a second.
constexpr float HASTE = 15;
constexpr float IDLE_SECONDS = 0.2f;
}

void WheelPinch::Turn(float notches, Vector2 pointer, Contacts& contacts)
{
    if (m_IsDown && (m_Goal <= SHORTEST_REACH || m_Goal >= LONGEST_REACH))
        End(contacts);
    if (!m_IsDown)
    {
        m_IsDown = true;
        m_Centre = pointer;
        m_Reach = m_Goal = FIRST_REACH;
        contacts.Press(LEFT, m_Centre - Vector2{m_Reach, 0});
        contacts.Press(RIGHT, m_Centre + Vector2{m_Reach, 0});
    }
    m_IdleSeconds = 0;
    // One notch away from the player leads from 70 to 80.5, one back to about 60.9.
    m_Goal = std::clamp(m_Goal * std::pow(GROWTH_PER_NOTCH, notches), SHORTEST_REACH, LONGEST_REACH);
}

void WheelPinch::Update(float seconds, Contacts& contacts)
{
    if (!m_IsDown)
        return;
    m_IdleSeconds += seconds;
    if (m_IdleSeconds > IDLE_SECONDS)
        return End(contacts);
    // At 60 frames a second this covers a quarter of the remaining way in each.
    m_Reach = Lerp(m_Reach, m_Goal, seconds * HASTE);
    contacts.Move(LEFT, m_Centre - Vector2{m_Reach, 0});
    contacts.Move(RIGHT, m_Centre + Vector2{m_Reach, 0});
}

void WheelPinch::End(Contacts& contacts)
{
    // Lets End() be called at any time; without fingers down it reports nothing.
    if (!std::exchange(m_IsDown, false))
        return;
    contacts.Lift(LEFT);
    contacts.Lift(RIGHT);
}
}
