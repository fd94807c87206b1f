#pragma once

#include "engine/data/Picture.h"

#include <array>
#include <deque>
#include <set>
#include <string>

namespace game
{
// Those of a child before the screen. They see small pictures, one after the other, and mind what hurts them or leaves them in the
// dark: more than three flashes a second, a picture with nothing in it among others, and one that stays empty.
class Eyes
{
public:
    // What is shown now. The name says where that was, for the complaints.
    void Look(double time, const std::string& screen);
    const std::set<std::string>& Complaints() const { return m_Complaints; }

private:
    // A part of the screen that is large enough for a flash to hurt.
    struct sField
    {
        float m_Turn = -1;
        bool m_IsRising = false;
        // When it has turned from dark to bright, or back.
        std::deque<double> m_Turns;
    };
    static constexpr int FIELDS = 4;

    static bool Flashes(sField& field, float light, double time);

    std::array<sField, FIELDS * FIELDS> m_Fields;
    int m_LastContrast = 0;
    double m_EmptySince = -1;
    std::set<std::string> m_Complaints;
};
}
