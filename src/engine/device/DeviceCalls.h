#pragma once

#include "engine/base/Value.h"

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class DeviceError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// The values that a call hands over.
class DeviceArguments
{
public:
    DeviceArguments(std::initializer_list<Value> values = {}) : m_Values(values) {}

    // Throws a DeviceError for one that is missing or of another kind. A text may be none, and is empty then.
    template <class T>
    T Get(std::size_t place) const
    {
        if (place < m_Values.size())
        {
            if (const auto value = m_Values[place].template Get<T>())
                return *value;
            if (std::is_same_v<T, std::string> && m_Values[place].IsEmpty())
                return T();
        }
        throw DeviceError("argument " + std::to_string(place + 1) + " is missing or of another kind");
    }
    std::string Text(std::size_t place) const { return Get<std::string>(place); }

private:
    std::vector<Value> m_Values;
};

// What the game hands over where the device calls it back through an interface. It hears the function's name, between frames:
//
//     DeviceCalls::Call("com.NativeImages.MediaProvider", "setProxy", {DeviceProxy(Bind(this, &AndroidMediaProvider::OnCall))});
using DeviceProxy = std::function<void(const std::string& function)>;

// The device's own classes, which the game calls by name. What a class answers later comes as a message to an object of the
// scene. See DesktopAnswers.cpp for those that a desktop has.
class DeviceCalls
{
public:
    using Answer = std::function<Value(const DeviceArguments&)>;

    // Throws a DeviceError that names the function when there is none such, or it fails.
    static Value Call(std::string_view type, std::string_view function, const DeviceArguments& arguments = {});
    // The same, when the answer is always of one kind.
    template <class T>
    static T Ask(std::string_view type, std::string_view function, const DeviceArguments& arguments = {})
    {
        const auto answer = Call(type, function, arguments).Get<T>();
        if (!answer)
            throw DeviceError(std::string(type) + "." + std::string(function) + " answers with another kind of value");
        return *answer;
    }

    // Adds a function or replaces it, for the rest of this run.
    static void Set(std::string_view type, std::string_view function, Answer answer);
};
}
