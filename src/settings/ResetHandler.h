#pragma once

#include <functional>
#include <vector>

namespace game
{
// What happens when the parents reset the game in the settings.
class ResetHandler
{
public:
    ResetHandler(std::vector<std::function<void()>> callbacks = {}) : m_Callbacks(std::move(callbacks)) {}

    // In order.
    void Reset() const
    {
        for (const auto& callback : m_Callbacks)
            callback();
    }

private:
    std::vector<std::function<void()>> m_Callbacks;
};
}
