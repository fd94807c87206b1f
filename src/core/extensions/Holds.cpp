/*
 * Keeps a list of reasons, each tied to a holder, and counts only those whose holder still exists.
 */
#include "core/extensions/Holds.h"

#include <algorithm>

namespace game
{
void Holds::Hold(std::string_view reason, Ref<const Object> holder)
{
    const sHold hold{std::string(reason), holder};
    // Clears out holds without a holder, and the same hold if present, which thereby moves to the
    // end.
    std::erase_if(m_Holds, [&](const sHold& other) { return !other.m_Holder || other == hold; });
    m_Holds.push_back(hold);
}

void Holds::Release(std::string_view reason)
{
    // Ends the holds of every holder that gave this reason.
    std::erase_if(m_Holds, [&](const sHold& hold) { return hold.m_Reason == reason; });
}

bool Holds::IsHeld() const
{
    return std::ranges::any_of(m_Holds, [](const sHold& hold) { return bool(hold.m_Holder); });
}

std::string Holds::Reasons() const
{
    std::string reasons;
    for (const sHold& hold : m_Holds)
        if (hold.m_Holder)
            reasons += (reasons.empty() ? "" : ", ") + hold.m_Reason;
    return reasons;
}
}
