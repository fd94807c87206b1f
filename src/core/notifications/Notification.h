#pragma once

#include "engine/Engine.h"

#include <vector>

namespace game
{
// What most subjects send: what happened, with values whose order the key fixes.
//
//     NotifyObservers(sNotification("TrainsSpeedChanged", speed));
//     …
//     if (const auto news = arguments.Get<sNotification>(); news && news->Key == "TrainsSpeedChanged")
//         Show(news->Get<float>(0).value_or(0));
struct sNotification
{
    explicit sNotification(std::string key) : Key(std::move(key)) {}
    template <class... Args>
    explicit sNotification(std::string key, Args&&... values)
        : Key(std::move(key)), args(std::make_shared<const std::vector<Value>>(std::vector<Value>{Value(std::forward<Args>(values))...}))
    {
    }

    // None where there is no such value, or one of another type.
    template <class T>
    std::optional<T> Get(std::size_t index) const
    {
        return args && index < args->size() ? (*args)[index].template Get<T>() : std::nullopt;
    }

    // Two are equal when they share their values, not when these are alike.
    bool operator==(const sNotification&) const = default;

    std::string Key;
    std::shared_ptr<const std::vector<Value>> args;
};
}

template <>
struct std::hash<game::sNotification>
{
    std::size_t operator()(const game::sNotification& notification) const noexcept
    {
        return std::hash<std::string>()(notification.Key) * 31 + std::hash<const void*>()(notification.args.get());
    }
};
