#pragma once

#include "engine/base/Maths.h"

#include <cstdint>
#include <vector>

namespace engine
{
enum class eTouchPhase
{
    BEGAN,
    MOVED,
    STATIONARY,
    ENDED,
    CANCELED,
};

// What one finger does in one frame.
struct sTouch
{
    // From 0 on. A new finger takes the lowest number that is free.
    int m_Finger = 0;
    // In pixels of the game's screen, from the lower left, and how far it has moved since the last frame.
    Vector2 m_Position, m_Delta;
    // Since the last frame, in seconds. 0 when it begins.
    float m_DeltaTime = 0;
    // 2 for the second tap of a double one.
    int m_TapCount = 1;
    eTouchPhase m_Phase = eTouchPhase::BEGAN;
    // One of the two that stand in for the wheel. They pinch, and should press no button.
    bool m_IsWheel = false;
};

// Where a press comes from. Fingers of a touch screen have numbers of their own.
enum class eSource : unsigned char
{
    FINGER,
    PINCH,
    MOUSE,
    KEY,
};

struct sSource
{
    eSource m_Kind = eSource::FINGER;
    std::int64_t m_Number = 0;

    bool operator==(const sSource&) const = default;
};

struct sContact
{
    sSource m_Source;
    sTouch m_Touch;

    bool IsOver() const { return m_Touch.m_Phase >= eTouchPhase::ENDED; }
    // The left button of the mouse is one too.
    bool IsFinger() const { return m_Source.m_Kind <= eSource::PINCH || m_Source == sSource{eSource::MOUSE, 0}; }
};

// All that is held down: fingers, buttons and keys. Reports may come at any time; each frame makes one step of them for each
// finger, so that a tap shorter than a frame is seen to begin and to end. Only an end and a new beginning share a frame.
class Contacts
{
public:
    void Press(sSource source, Vector2 at = {}) { m_Reports.push_back({eStep::PRESS, source, at}); }
    void Move(sSource source, Vector2 to) { m_Reports.push_back({eStep::MOVE, source, to}); }
    void Lift(sSource source) { m_Reports.push_back({eStep::LIFT, source}); }
    void Cancel(sSource source) { m_Reports.push_back({eStep::CANCEL, source}); }
    void CancelAll();

    void Update(float seconds);
    // Those of this frame, in the order in which they began.
    const std::vector<sContact>& All() const { return m_All; }
    const sContact* Find(sSource source, eTouchPhase phase) const;
    bool IsHeld(sSource source) const { return const_cast<Contacts*>(this)->FindOpen(source); }

    // Without, a finger that comes down beside another is not there.
    bool m_TakesSeveralFingers = true;

private:
    enum class eStep
    {
        PRESS,
        MOVE,
        LIFT,
        CANCEL,
    };
    struct sReport
    {
        eStep m_Step;
        sSource m_Source;
        Vector2 m_Position{};
    };

    sContact* FindOpen(sSource source);
    // False when it has to wait for the next frame.
    bool Take(const sReport& report);
    void Begin(const sReport& report);
    int CountTap(Vector2 at);

    std::vector<sReport> m_Reports;
    std::vector<sContact> m_All;
    double m_Time = 0, m_LastTapTime = -1;
    Vector2 m_LastTapPlace;
    int m_TapCount = 0;
};
}
