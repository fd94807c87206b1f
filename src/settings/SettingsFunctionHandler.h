#pragma once

#include <functional>
#include <vector>

namespace game
{
// Actions that the game hands to the settings.
class SettingsFunctionHandler
{
public:
    explicit SettingsFunctionHandler(std::vector<std::function<void()>> actions = {}) : m_Actions(std::move(actions)) {}

    void AddAction(std::function<void()> action) { m_Actions.push_back(std::move(action)); }
    // In order.
    void InvokeActions() const
    {
        for (const auto& action : m_Actions)
            action();
    }

private:
    std::vector<std::function<void()>> m_Actions;
};
}
