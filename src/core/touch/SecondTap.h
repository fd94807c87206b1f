#pragma once

#include "engine/Engine.h"

namespace game
{
// Children often tap twice where once is meant. What the first tap brings below the finger learns here whether a touch is only the
// second one, so that it isn't gone at once. What comes may keep the device busy first, so missed frames don't count.
class SecondTap
{
public:
    void Expect() { m_Until = GameTime() + SECONDS; }
    bool IsExpected() const { return GameTime() < m_Until; }
    // Whether a touch that begins or ends now belongs to one. After that there may be one more.
    bool Notice()
    {
        const bool isExpected = IsExpected();
        if (isExpected)
            Expect();
        return isExpected;
    }

private:
    static constexpr double SECONDS = 0.4;
    double m_Until = 0;
};
}
