#pragma once

#include "engine/base/Object.h"

#include <algorithm>
#include <vector>

namespace game
{
using engine::Object;
using engine::Ref;

// Who keeps something for himself, and why: the child's fingers at rest, or the back key. A hold ends by its name, or at the latest with
// its holder, so that nothing is lost for ever because somebody forgot to let it go. It may bring along what counts meanwhile.
template <class Value = std::nullptr_t>
class Holds
{
public:
    // The same once more changes the value only.
    void Hold(std::string_view reason, Ref<const Object> holder, Value value = {})
    {
        std::erase_if(m_Holds, [](const sHold& hold) { return !hold.m_Holder; });
        const auto found =
            std::ranges::find_if(m_Holds, [&](const sHold& hold) { return hold.m_Reason == reason && hold.m_Holder == holder; });
        if (found != m_Holds.end())
            found->m_Value = std::move(value);
        else
            m_Holds.push_back({std::string(reason), holder, std::move(value)});
    }
    void Release(std::string_view reason)
    {
        std::erase_if(m_Holds, [&](const sHold& hold) { return hold.m_Reason == reason; });
    }

    bool IsHeld() const
    {
        return std::ranges::any_of(m_Holds, [](const sHold& hold) { return bool(hold.m_Holder); });
    }
    // That of the latest hold that counts.
    template <class Counts>
    Value Latest(Counts counts) const
    {
        const auto latest =
            std::find_if(m_Holds.rbegin(), m_Holds.rend(), [&](const sHold& hold) { return hold.m_Holder && counts(hold.m_Value); });
        return latest == m_Holds.rend() ? Value() : latest->m_Value;
    }
    // For messages: "gear, menu".
    std::string Reasons() const
    {
        std::string reasons;
        for (const sHold& hold : m_Holds)
            if (hold.m_Holder)
                reasons += (reasons.empty() ? "" : ", ") + hold.m_Reason;
        return reasons;
    }

private:
    struct sHold
    {
        std::string m_Reason;
        Ref<const Object> m_Holder;
        Value m_Value;
    };

    std::vector<sHold> m_Holds;
};
}
