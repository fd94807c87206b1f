#pragma once

#include "engine/base/Object.h"

#include <array>
#include <cstdint>
#include <span>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine
{
class Copying;
class Source;

// What can be done with a stored field of one type.
struct sFieldType
{
    void (*m_Read)(const Source&, void*);
    void (*m_Copy)(void* to, const void* from);
    // None where nothing refers to an object.
    void (*m_Lead)(const Copying&, void*);
};

// What a function called by name is given: a value of any type, or nothing.
struct sArgument
{
    constexpr sArgument() = default;
    template <class T>
    explicit sArgument(const T& value) : m_Type(&typeid(T)), m_Value(&value)
    {
    }

    const std::type_info* m_Type = &typeid(void);
    const void* m_Value = nullptr;
};

// A stored field, or a function that can be called by name.
struct sClassMember
{
    using FunctionBits = std::array<std::uintptr_t, 2>;

    // False when it takes something else. Without an object it only answers that.
    bool Call(Object* object, const sArgument& argument) const { return m_Call(object, m_Function, argument); }

    std::string_view m_Name;
    std::ptrdiff_t m_Offset = 0;
    const sFieldType* m_Type = nullptr;
    FunctionBits m_Function{};
    bool (*m_Call)(Object* object, const FunctionBits&, const sArgument&) = nullptr;
};

// The hooks of every frame that a component's class has.
struct sFrameHooks
{
    bool m_Frame = false;
    bool m_Late = false;
    bool m_Physics = false;
    int m_LateOrder = 0;
    bool m_IsSingle = false;
};

// What is known of a class while the game runs.
class Class
{
public:
    Class(std::string_view name, const Class* base, Object* (*make)(), sFrameHooks hooks);

    static const Class* Find(std::string_view name);
    // The names of all that objects can be made of and that derive from it; with abstract ones, those too.
    std::vector<std::string_view> NamesOfDerived(bool areAbstractOnesMeant = false) const;

    bool Is(const Class& other) const
    {
        for (const Class* c = this; c; c = c->m_Base)
            if (c == &other)
                return true;
        return false;
    }
    // Those of the base first.
    const std::vector<sClassMember>& Members(Object& object) const;

    const std::string_view m_Name;
    const Class* const m_Base;
    // None for an abstract one.
    Object* (*const m_Make)();
    const sFrameHooks m_Hooks;

private:
    mutable std::vector<sClassMember> m_Members;
    mutable bool m_AreMembersKnown = false;
};
}
