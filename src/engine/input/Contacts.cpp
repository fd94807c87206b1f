/*
 * Turns queued reports of presses, moves, lifts and cancels into contacts, whose touch phases last
 * for one Update. Update drops the contacts that are over, sets the others to STATIONARY and then
 * takes the reports in order. A report that would overwrite a phase nobody has seen yet waits for
 * the next Update.
 */
#include "engine/input/Contacts.h"

#include <algorithm>

namespace engine
{
namespace
{
// Taps so close in time and place count as one double tap.
constexpr double DOUBLE_TAP_SECONDS = 0.35;
constexpr float DOUBLE_TAP_PIXELS = 40;
}

const sContact* Contacts::Find(sSource source, eTouchPhase phase) const
{
    const auto isIt = [&](const sContact& contact) { return contact.m_Source == source && contact.m_Touch.m_Phase == phase; };
    const auto found = std::find_if(m_All.begin(), m_All.end(), isIt);
    return found == m_All.end() ? nullptr : &*found;
}

sContact* Contacts::FindOpen(sSource source)
{
    const auto isIt = [&](const sContact& contact) { return contact.m_Source == source && !contact.IsOver(); };
    const auto found = std::find_if(m_All.begin(), m_All.end(), isIt);
    return found == m_All.end() ? nullptr : &*found;
}

void Contacts::CancelAll()
{
    // Also those that have only been reported.
    for (std::size_t i = 0, count = m_Reports.size(); i < count; ++i)
        if (m_Reports[i].m_Step == eStep::PRESS)
            Cancel(m_Reports[i].m_Source);
    for (const sContact& contact : m_All)
        if (!contact.IsOver())
            Cancel(contact.m_Source);
}

void Contacts::Update(float seconds)
{
    m_Time += seconds;
    std::erase_if(m_All, [](const sContact& contact) { return contact.IsOver(); });
    for (sContact& contact : m_All)
    {
        contact.m_Touch.m_Phase = eTouchPhase::STATIONARY;
        contact.m_Touch.m_Delta = {};
        contact.m_Touch.m_DeltaTime = seconds;
    }

    std::vector<sReport> later;
    const auto isWaiting = [&](sSource source)
    { return std::any_of(later.begin(), later.end(), [&](const sReport& report) { return report.m_Source == source; }); };
    // Once a report has to wait, the later ones of its source wait too, or a lift could overtake a
    // move. Other sources go on.
    for (const sReport& report : m_Reports)
        if (isWaiting(report.m_Source) || !Take(report))
            later.push_back(report);
    m_Reports = std::move(later);
}

bool Contacts::Take(const sReport& report)
{
    sContact* const contact = FindOpen(report.m_Source);
    if (report.m_Step == eStep::PRESS)
    {
        if (!contact)
            Begin(report);
        // A press of a source that is already open is used up without effect.
        return true;
    }
    // Lifted after it was cancelled, or not let in.
    if (!contact)
        return true;
    sTouch& touch = contact->m_Touch;
    // Further moves may join a MOVED contact, and their deltas add up: from 10 to 13 to 18 gives
    // 8. A lift has to wait, so that the movement is seen first.
    if (touch.m_Phase == eTouchPhase::BEGAN || (touch.m_Phase == eTouchPhase::MOVED && report.m_Step != eStep::MOVE))
        return false;
    if (report.m_Step != eStep::MOVE)
        touch.m_Phase = report.m_Step == eStep::LIFT ? eTouchPhase::ENDED : eTouchPhase::CANCELED;
    else if (report.m_Position.x != touch.m_Position.x || report.m_Position.y != touch.m_Position.y)
    {
        touch.m_Phase = eTouchPhase::MOVED;
        touch.m_Delta += report.m_Position - touch.m_Position;
        touch.m_Position = report.m_Position;
    }
    return true;
}

void Contacts::Begin(const sReport& report)
{
    sContact contact{report.m_Source, {.m_Position = report.m_Position}};
    if (contact.IsFinger())
    {
        const auto isTaken = [&](int number)
        {
            return std::any_of(m_All.begin(), m_All.end(),
                               [&](const sContact& c) { return c.IsFinger() && !c.IsOver() && c.m_Touch.m_Finger == number; });
        };
        while (isTaken(contact.m_Touch.m_Finger))
            ++contact.m_Touch.m_Finger;
        // With several fingers switched off only number 0 gets in. The later reports of a refused
        // finger find no open contact, and Take drops them.
        if (contact.m_Touch.m_Finger > 0 && !m_TakesSeveralFingers)
            return;
        contact.m_Touch.m_TapCount = CountTap(report.m_Position);
    }
    m_All.push_back(contact);
}

int Contacts::CountTap(Vector2 at)
{
    // Compared with the last tap, not the first: taps at 0, 0.3 and 0.6 seconds in one place count
    // 1, 2, 3. m_Time moves only in Update, so taps taken in the same Update have the same time.
    const bool isAgain = m_Time - m_LastTapTime < DOUBLE_TAP_SECONDS && Vector2::Distance(at, m_LastTapPlace) < DOUBLE_TAP_PIXELS;
    m_TapCount = isAgain ? m_TapCount + 1 : 1;
    m_LastTapTime = m_Time;
    m_LastTapPlace = at;
    return m_TapCount;
}
}
