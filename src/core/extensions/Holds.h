#pragma once

#include "engine/base/Object.h"

#include <vector>

namespace game
{
using engine::Object;
using engine::Ref;

// Who keeps something at rest, such as the child's fingers, and why. A hold ends by its name, or at the latest with its holder, so that
// nothing stands still for ever because somebody forgot to let it go.
class Holds
{
public:
    void Hold(std::string_view reason, Ref<const Object> holder);
    void Release(std::string_view reason);
    bool IsHeld() const;
    // For messages: "gear, menu".
    std::string Reasons() const;

private:
    struct sHold
    {
        std::string m_Reason;
        Ref<const Object> m_Holder;
        bool operator==(const sHold&) const = default;
    };

    std::vector<sHold> m_Holds;
};
}
