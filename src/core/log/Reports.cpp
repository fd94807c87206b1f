/*
 * Keeps the one shared taker, which starts with functions that do nothing.
 */
#include "core/log/Reports.h"

namespace game
{
Reports::sTaker& Reports::Taker()
{
    static sTaker s_Taker{[](const std::string&, const Values&) {}, [](const Values&) {}};
    return s_Taker;
}
}
