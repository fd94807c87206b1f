#pragma once

#include "engine/base/Held.h"

#include <any>
#include <map>
#include <optional>
#include <string>

namespace engine
{
template <class T>
inline constexpr bool IS_REF = false;
template <class T>
inline constexpr bool IS_REF<Ref<T>> = true;
template <class T>
inline constexpr bool IS_HELD = false;
template <class T>
inline constexpr bool IS_HELD<Held<T>> = true;
template <class T>
inline constexpr bool IS_OPTIONAL = false;
template <class T>
inline constexpr bool IS_OPTIONAL<std::optional<T>> = true;

// A value of any type, as notifications and flow parameters carry it. Asked for with the wrong type it gives none:
// enumerations and numbers count by their exact type, objects by what they are. A Held object is kept for as long as the
// value exists, and asked for as a Ref.
class Value
{
public:
    Value() = default;
    Value(const char* text)
    {
        if (text)
            m_Value = std::string(text);
    }
    Value(std::string text) : m_Value(std::move(text)) {}
    Value(std::string_view text) : m_Value(std::string(text)) {}
    template <class T>
        requires(!std::is_same_v<std::decay_t<T>, Value> && !std::is_convertible_v<T, std::string_view>)
    Value(T&& value)
    {
        if constexpr (IS_REF<std::decay_t<T>>)
            SetObject(Owner(value.Id()));
        else if constexpr (IS_OPTIONAL<std::decay_t<T>>)
        {
            if (value)
                *this = Value(*std::forward<T>(value));
        }
        else if constexpr (IS_HELD<std::decay_t<T>>)
            m_Value = Held<Object>(Ref<Object>(Owner(value.Id())));
        else if constexpr (std::is_pointer_v<std::decay_t<T>> && std::is_base_of_v<Object, std::remove_pointer_t<std::decay_t<T>>>)
            SetObject(value);
        else
            m_Value = std::forward<T>(value);
    }

    // True also for an object that is gone.
    bool IsEmpty() const { return !m_Value.has_value() || (IsObject() && !GetObject()); }

    template <class T>
    bool Is() const
    {
        return Get<T>().has_value();
    }

    template <class T>
    std::optional<T> Get() const
    {
        if constexpr (IS_REF<T>)
        {
            const Ref<Object> object = GetObject();
            if (!object)
                return {};
            using Target = std::remove_pointer_t<decltype(std::declval<T>().operator->())>;
            Target* const part = dynamic_cast<Target*>(&*object);
            return part ? std::optional<T>(T(*object, part)) : std::nullopt;
        }
        else
        {
            const T* const value = std::any_cast<T>(&m_Value);
            return value ? std::optional<T>(*value) : std::nullopt;
        }
    }

    template <class T>
    T Get(T otherwise) const
    {
        return Get<T>().value_or(std::move(otherwise));
    }

private:
    static Object* Owner(std::uint64_t id)
    {
        const sObjectSlot& slot = g_Objects[std::uint32_t(id)];
        return slot.m_Alive == id >> 32 ? slot.m_Object : nullptr;
    }
    void SetObject(Object* object)
    {
        if (object)
            m_Value = Ref<Object>(object);
    }
    bool IsObject() const { return m_Value.type() == typeid(Ref<Object>) || m_Value.type() == typeid(Held<Object>); }
    Ref<Object> GetObject() const
    {
        if (const auto* const held = std::any_cast<Held<Object>>(&m_Value))
            return *held;
        const auto* const ref = std::any_cast<Ref<Object>>(&m_Value);
        return ref ? *ref : nullptr;
    }

    std::any m_Value;
};

// What an action hands to the screen that it opens: `Parameters().Add("LEVEL", 3)`, and there `parameters.Get("LEVEL", 1)`.
class Parameters : public std::map<std::string, Value, std::less<>>
{
public:
    using map::map;

    // The first value of a key stays.
    Parameters& Add(std::string_view key, Value value)
    {
        try_emplace(std::string(key), std::move(value));
        return *this;
    }

    // None when it is absent, empty or of another type.
    template <class T>
    std::optional<T> Get(std::string_view key) const
    {
        const auto found = find(key);
        return found == end() ? std::nullopt : found->second.template Get<T>();
    }
    template <class T>
    T Get(std::string_view key, T otherwise) const
    {
        return Get<T>(key).value_or(std::move(otherwise));
    }
};
}
