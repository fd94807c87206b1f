/*
 * Collects what is reported about fingers, mouse, wheel and keys and makes one step of it in a
 * frame, which the queries then read. The reporting functions put presses, moves and lifts into
 * the queue of m_Contacts. The queries for touches, keys, wheel and mouse position go through
 * Now(), which brings the state up to the current frame first. Reports made after that step wait
 * for the next one.
 */
#include "engine/input/Input.h"

#include "engine/input/WheelPinch.h"

namespace engine
{
namespace
{
sSource Mouse(int button) { return {eSource::MOUSE, button}; }
sSource Key(eKey key) { return {eSource::KEY, int(key)}; }

struct sInput
{
    sInput();
    void Update();

    Contacts m_Contacts;
    WheelPinch m_Pinch;
    std::vector<sTouch> m_Touches;
    Vector2 m_Mouse;
    float m_Wheel = 0, m_WheelReported = 0;
    // The frame in which this is built counts as done, so the first real step comes with the next
    // one.
    std::uint64_t m_Frame = World::Current().FrameCount();
};
PerRun<sInput> s_Input;

sInput::sInput()
{
    World::Current().At(ePhase::TOUCHES, [] { s_Input->Update(); });
}

// Once in a frame, by whoever asks first: physics steps run before the fingers have their turn.
void sInput::Update()
{
    const World& world = World::Current();
    // The new count is stored before the work begins, so a second call in the same frame returns
    // here.
    if (std::exchange(m_Frame, world.FrameCount()) == world.FrameCount())
        return;
    // The pinch goes first: it queues its moves, and the contacts take them in the same frame. The
    // other way round its fingers would lag one frame behind.
    m_Pinch.Update(world.RealFrameTime(), m_Contacts);
    m_Contacts.Update(world.RealFrameTime());
    m_Touches.clear();
    for (const sContact& contact : m_Contacts.All())
        if (contact.IsFinger())
        {
            // Keys and the other mouse buttons were left out above. The mark for the wheel is set
            // on the copy, not on the contact.
            m_Touches.push_back(contact.m_Touch);
            m_Touches.back().m_IsWheel = contact.m_Source.m_Kind == eSource::PINCH;
        }
    // Notches add up between two steps: turns of 1 and 2 give 3 for this frame, and 0 in the next
    // if no more come.
    m_Wheel = std::exchange(m_WheelReported, 0.0f);
}

sInput& Now()
{
    s_Input->Update();
    return *s_Input;
}
}

const std::vector<sTouch>& Input::Touches() { return Now().m_Touches; }

bool Input::IsMultiTouch() { return s_Input->m_Contacts.m_TakesSeveralFingers; }

void Input::SetMultiTouch(bool isOn)
{
    Contacts& contacts = s_Input->m_Contacts;
    contacts.m_TakesSeveralFingers = isOn;
    // Cancel only queues a report, so the list does not change while the loop runs over it. Finger
    // 0 may stay.
    if (!isOn)
        for (const sContact& contact : contacts.All())
            if (contact.IsFinger() && contact.m_Touch.m_Finger > 0)
                contacts.Cancel(contact.m_Source);
}

Vector2 Input::MousePosition()
{
    // Where the button went down, also when the mouse has moved on since.
    for (const sContact& contact : Now().m_Contacts.All())
        if (contact.m_Source == Mouse(0))
            return contact.m_Touch.m_Position;
    // MoveMouse sets this at once, without waiting for a frame.
    return s_Input->m_Mouse;
}

float Input::Wheel() { return Now().m_Wheel; }

bool Input::IsKeyDown(eKey key) { return Now().m_Contacts.Find(Key(key), eTouchPhase::BEGAN); }
bool Input::IsKeyHeld(eKey key) { return Now().m_Contacts.IsHeld(Key(key)); }
bool Input::IsKeyUp(eKey key) { return Now().m_Contacts.Find(Key(key), eTouchPhase::ENDED); }

void Input::PressFinger(std::int64_t finger, Vector2 at) { s_Input->m_Contacts.Press({eSource::FINGER, finger}, at); }
void Input::MoveFinger(std::int64_t finger, Vector2 to) { s_Input->m_Contacts.Move({eSource::FINGER, finger}, to); }
void Input::LiftFinger(std::int64_t finger) { s_Input->m_Contacts.Lift({eSource::FINGER, finger}); }

void Input::PressMouse(int button)
{
    // So that the mouse is finger 0 again.
    s_Input->m_Pinch.End(s_Input->m_Contacts);
    // The press has no place of its own but takes the last one from MoveMouse, so a move has to be
    // reported before it.
    s_Input->m_Contacts.Press(Mouse(button), s_Input->m_Mouse);
}

void Input::MoveMouse(Vector2 to)
{
    s_Input->m_Mouse = to;
    s_Input->m_Contacts.Move(Mouse(0), to);
}

void Input::LiftMouse(int button) { s_Input->m_Contacts.Lift(Mouse(button)); }

// The notches count for Wheel() in either case. Only the pinch is left out while the left button
// is held, because the mouse is a finger itself then.
void Input::TurnWheel(float notches)
{
    s_Input->m_WheelReported += notches;
    if (!s_Input->m_Contacts.IsHeld(Mouse(0)))
        s_Input->m_Pinch.Turn(notches, s_Input->m_Mouse, s_Input->m_Contacts);
}

void Input::PressKey(eKey key) { s_Input->m_Contacts.Press(Key(key)); }
void Input::LiftKey(eKey key) { s_Input->m_Contacts.Lift(Key(key)); }

void Input::CancelAll()
{
    // The pinch has to forget its fingers as well. Otherwise it would go on moving contacts that
    // are cancelled, and the next turn would not press new ones.
    s_Input->m_Pinch.End(s_Input->m_Contacts);
    s_Input->m_Contacts.CancelAll();
}
}
