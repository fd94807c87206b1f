#pragma once

#include "engine/base/Held.h"

#include <algorithm>
#include <array>
#include <cassert>
#include <cstring>
#include <limits>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// What a class stores is listed once. In its header stands `ENGINE_CLASS(Slot, Component)`, and at the top of its .cpp
// `ENGINE_FIELDS(Slot, m_Picture, m_Tolerance, &Slot::OnTapped)`. Functions in the list can be called by name.

namespace engine
{
struct Vector2;
struct Vector3;

// One value of a resource file. It knows its place, for the messages.
class Source
{
public:
    Source(const void* json, const Source* parent, std::string key, class TemplateLoader& loader)
        : m_Json(json), m_Parent(parent), m_Key(std::move(key)), m_Loader(loader)
    {
    }

    const void* Value() const { return m_Json; }
    std::string Place() const;
    void Fail(const std::string& what) const;

    std::optional<std::string> Text() const;
    std::size_t Size() const;
    Source operator[](std::size_t index) const;
    std::optional<Source> Member(std::string_view name) const;
    std::vector<std::string> MemberNames() const;
    void ForbidOthers(std::span<const std::string_view> known) const;
    // The object that a path names, if it is what `cast` accepts.
    Object* Reference(void* (*cast)(Object*), std::string_view kind) const;

private:
    const void* m_Json;
    const Source* m_Parent;
    std::string m_Key;
    class TemplateLoader& m_Loader;
};

std::string UnknownName(std::string_view what, std::string_view name, std::span<const std::string_view> known);

// Leads references from a copied tree into its copy.
class Copying
{
public:
    Copying() : m_Serial(++s_Serial) {}

    void Pair(const Object& original, Object& copy) const
    {
        original.m_Copy = &copy;
        original.m_CopySerial = m_Serial;
    }

    template <class T>
    void Lead(Ref<T>& ref) const
    {
        const sObjectSlot& slot = g_Objects[ref.m_Slot];
        if (slot.m_Alive != ref.m_Generation || slot.m_Object->m_CopySerial != m_Serial)
            return;
        // Both are of one class, so T lies at the same distance in each.
        Object* const copy = slot.m_Object->m_Copy;
        const auto distance = reinterpret_cast<char*>(ref.m_Object) - reinterpret_cast<char*>(slot.m_Object);
        ref = Ref<T>(*copy, reinterpret_cast<T*>(reinterpret_cast<char*>(copy) + distance));
    }

private:
    static inline std::uint32_t s_Serial = 0;
    std::uint32_t m_Serial;
};

// Takes the first name off a list such as "m_Colour, m_Strength, &Lamp::Toggle".
std::string_view TakeName(std::string_view& names);

// A record that stands in a field lists its own: `ENGINE_RECORD(m_Colour, m_Strength)` as its last line.
template <class T>
concept Record = requires(T& record) { record.VisitFields([](std::string_view, auto&...) {}); };

void ReadNumber(const Source& source, double lowest, double highest, bool isWhole, double& value);
void ReadMember(const Source& source, std::span<const std::string_view> names, int& value);
void ReadValue(const Source& source, bool& value);
void ReadValue(const Source& source, std::string& value);
void ReadValue(const Source& source, Vector2& value);
void ReadValue(const Source& source, Vector3& value);

template <class T>
    requires std::is_arithmetic_v<T>
void ReadValue(const Source& source, T& value)
{
    double number = double(value);
    ReadNumber(source, double(std::numeric_limits<T>::lowest()), double(std::numeric_limits<T>::max()), std::is_integral_v<T>, number);
    value = T(number);
}

// The names of an enumeration's members from 0 to 63, out of the compiler's own text; empty where there is none.
template <auto Value>
constexpr std::string_view MemberName()
{
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.find("Value = ") + 8);
    text = text.substr(0, text.find_first_of(";]"));
    return text[0] == '(' ? std::string_view() : text.substr(text.rfind(':') + 1);
}
template <class T, int... Values>
constexpr auto MemberNames(std::integer_sequence<int, Values...>)
{
    return std::array{MemberName<static_cast<T>(Values)>()...};
}
template <class T>
inline constexpr auto MEMBER_NAMES = MemberNames<T>(std::make_integer_sequence<int, 64>());

template <class T>
    requires std::is_enum_v<T>
void ReadValue(const Source& source, T& value)
{
    int number = int(value);
    ReadMember(source, MEMBER_NAMES<T>, number);
    value = T(number);
}

template <class T>
void ReadValue(const Source& source, Ref<T>& value)
{
    static_assert(sizeof(T) > 0, "include the header of the class that this field refers to");
    const auto cast = [](Object* object) { return const_cast<void*>(static_cast<const void*>(dynamic_cast<T*>(object))); };
    if (Object* const object = source.Reference(cast, TypeName<T>()))
        value = Ref<T>(*object, static_cast<T*>(cast(object)));
}

template <class T>
void ReadValue(const Source& source, Held<T>& value)
{
    Ref<T> found;
    ReadValue(source, found);
    if (found)
        value = found;
}

template <class T>
void ReadValue(const Source& source, std::vector<T>& value)
{
    value.assign(source.Size(), T());
    for (std::size_t i = 0; i < value.size(); ++i)
        ReadValue(source[i], value[i]);
}

template <Record T>
void ReadValue(const Source& source, T& value)
{
    std::vector<std::string_view> known;
    const auto read = [&](std::string_view name, auto& field)
    {
        known.push_back(name);
        if (const auto member = source.Member(name))
            ReadValue(*member, field);
    };
    value.VisitFields([&](std::string_view names, auto&... fields) { (read(TakeName(names), fields), ...); });
    source.ForbidOthers(known);
}

template <class T>
inline constexpr bool HOLDS_REFS = Record<T>;
template <class T>
inline constexpr bool HOLDS_REFS<Ref<T>> = true;
template <class T>
inline constexpr bool HOLDS_REFS<std::vector<T>> = HOLDS_REFS<T>;

template <Record T>
void LeadValue(const Copying& copying, T& value);
template <class T>
void LeadValue(const Copying& copying, Ref<T>& value)
{
    copying.Lead(value);
}
template <class T>
void LeadValue(const Copying& copying, std::vector<T>& value)
{
    for (T& element : value)
        LeadValue(copying, element);
}
template <Record T>
void LeadValue(const Copying& copying, T& value)
{
    const auto lead = [&]<class Field>(Field& field)
    {
        if constexpr (HOLDS_REFS<Field>)
            LeadValue(copying, field);
    };
    value.VisitFields([&](std::string_view, auto&... fields) { (lead(fields), ...); });
}

// What can be done with a stored field of one type.
struct sFieldType
{
    void (*m_Read)(const Source&, void*);
    void (*m_Copy)(void* to, const void* from);
    void (*m_Lead)(const Copying&, void*);
};

template <class T>
void LeadField(const Copying& copying, void* value)
{
    if constexpr (HOLDS_REFS<T>)
        LeadValue(copying, *static_cast<T*>(value));
}
template <class T>
inline constexpr sFieldType FIELD_TYPE{
    [](const Source& source, void* value) { ReadValue(source, *static_cast<T*>(value)); },
    [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
    HOLDS_REFS<T> ? LeadField<T> : nullptr,
};

// A stored field, or a function that can be called by name with a text or without.
struct sClassMember
{
    using FunctionBits = std::array<std::uintptr_t, 2>;

    std::string_view m_Name;
    std::ptrdiff_t m_Offset = 0;
    const sFieldType* m_Type = nullptr;
    FunctionBits m_Function{};
    void (*m_Call)(Object& object, const FunctionBits&, const std::string& text) = nullptr;
};

// Gathers the members of a class from one of its objects.
class FieldList
{
public:
    explicit FieldList(const Object& object) : m_Start(reinterpret_cast<const char*>(&object)) {}

    template <class... Members>
    void Add([[maybe_unused]] std::string_view names, Members&&... members)
    {
        (AddOne(TakeName(names), members), ...);
    }

    std::vector<sClassMember> m_Members;

private:
    template <class Field>
    void AddOne(std::string_view name, Field& field)
    {
        AddField(name, &field, FIELD_TYPE<Field>);
    }
    template <class Return, class Of, class... Taken>
    void AddOne(std::string_view name, Return (Of::*function)(Taken...))
    {
        sClassMember::FunctionBits bits;
        std::memcpy(&bits, &function, sizeof bits);
        AddFunction(name, bits, [](Object& object, const sClassMember::FunctionBits& stored, const std::string& text)
        {
            Return (Of::*call)(Taken...);
            std::memcpy(&call, &stored, sizeof call);
            if constexpr (sizeof...(Taken) == 0)
                (static_cast<Of&>(object).*call)();
            else
                (static_cast<Of&>(object).*call)(text);
        });
    }
    void AddField(std::string_view name, const void* field, const sFieldType& type);
    void AddFunction(std::string_view name, const sClassMember::FunctionBits& function, void (*call)(Object&, const sClassMember::FunctionBits&, const std::string&));

    const char* m_Start;
};

struct sFrameHooks
{
    bool m_Frame = false;
    bool m_Late = false;
    bool m_Physics = false;
    int m_LateOrder = 0;
    bool m_IsSingle = false;
};

class Class
{
public:
    Class(std::string_view name, const Class* base, Object* (*make)(), sFrameHooks hooks);

    static const Class* Find(std::string_view name);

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
    Object* (*const m_Make)();
    const sFrameHooks m_Hooks;

private:
    mutable std::vector<sClassMember> m_Members;
    mutable bool m_AreMembersKnown = false;
};

template <class T>
Object* MakeObject()
{
    if constexpr (std::is_abstract_v<T>)
        return nullptr;
    else
    {
        T* const made = new T;
        // Field distances count from here.
        assert(static_cast<void*>(static_cast<Object*>(made)) == made && "name the engine's class before the interfaces");
        return made;
    }
}
}

#define ENGINE_CLASS(Type, ...)                                              \
public:                                                                      \
    using Super = __VA_ARGS__;                                               \
    using ThisClass = Type;                                                  \
    static const engine::Class& StaticClass();                               \
    const engine::Class& GetClass() const override { return StaticClass(); } \
    void ListFields(engine::FieldList& list) override;                       \
                                                                             \
private:

#define ENGINE_FIELDS(Type, ...)                                                                                             \
    const engine::Class& Type::StaticClass()                                                                                 \
    {                                                                                                                        \
        static const engine::Class s_Class(#Type, &Super::StaticClass(), engine::MakeObject<Type>, ENGINE_FRAME_HOOKS(Type)); \
        return s_Class;                                                                                                      \
    }                                                                                                                        \
    void Type::ListFields(engine::FieldList& list)                                                                           \
    {                                                                                                                        \
        Super::ListFields(list);                                                                                             \
        list.Add(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__);                                                                   \
    }                                                                                                                        \
    [[maybe_unused]] static const engine::Class& s_##Type##IsRegistered = Type::StaticClass();

#define ENGINE_RECORD(...)                 \
    template <class Visitor>               \
    void VisitFields(Visitor&& visit)      \
    {                                      \
        visit(#__VA_ARGS__, __VA_ARGS__);  \
    }

// The hooks that a class overrides, found inside a member function, where protected ones can be seen.
#define ENGINE_FRAME_HOOKS(Type)                                                                                     \
    []<class T>(std::type_identity<T>)                                                                               \
    {                                                                                                                \
        if constexpr (std::is_base_of_v<engine::Component, T>)                                                       \
            return engine::sFrameHooks{ENGINE_OVERRIDES(T, OnFrame), ENGINE_OVERRIDES(T, OnLateFrame),               \
                                       ENGINE_OVERRIDES(T, OnPhysicsStep), T::LATE_ORDER, T::ONE_PER_OBJECT};       \
        else                                                                                                         \
            return engine::sFrameHooks{};                                                                            \
    }(std::type_identity<Type>())
#define ENGINE_OVERRIDES(Type, hook) !std::is_same_v<decltype(&Type::hook), void (engine::Component::*)()>
