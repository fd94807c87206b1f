/*
 * Turns a list of members, written once in a macro, into tables by which fields are read, copied
 * and have their references led over, and functions are called by name. ENGINE_FIELDS hands the
 * list to FieldList both as text and as members, and the two are matched by position. A field is
 * stored as its distance from the object's start plus the functions for its type, a function as
 * its raw bits plus a call that restores them. Records inside fields are walked through
 * VisitFields(), by ReadValue() as well as by LeadValue(). For a copied tree, objects have to be
 * paired before references to them are led.
 */
#pragma once

#include "engine/base/Source.h"

#include <cassert>
#include <cstring>
#include <utility>

// What a class stores is listed once. In its header stands `ENGINE_CLASS(Slot, Component)`, and at the top of its .cpp
// `ENGINE_FIELDS(Slot, m_Picture, m_Tolerance, &Slot::OnTapped)`. Functions in the list can be called by name; they take one
// value or none.

namespace engine
{
// Leads references from a copied tree into its copy.
class Copying
{
public:
    // A number of its own for each copying, so that marks left on objects by an earlier one don't
    // match.
    Copying() : m_Serial(++s_Serial) {}

    void Pair(const Object& original, Object& copy) const
    {
        original.m_Copy = &copy;
        original.m_CopySerial = m_Serial;
    }

    // A reference stays as it is when its object is destroyed or has not been paired in this
    // copying. So one that points out of the copied tree still means the same outside object.
    template <class T>
    void Lead(Ref<T>& ref) const
    {
        const sObjectSlot& slot = g_Objects[ref.m_Slot];
        if (slot.m_Alive != ref.m_Generation || slot.m_Object->m_CopySerial != m_Serial)
            return;
        // Both are of one class, so T lies at the same distance in each.
        Object* const copy = slot.m_Object->m_Copy;
        // The reference may point to a base that doesn't lie at the object's start. If it points
        // 16 bytes into the original, the new one points 16 bytes into the copy.
        const auto distance = reinterpret_cast<char*>(ref.m_Object) - reinterpret_cast<char*>(slot.m_Object);
        ref = Ref<T>(*copy, reinterpret_cast<T*>(reinterpret_cast<char*>(copy) + distance));
    }

private:
    static inline std::uint32_t s_Serial = 0;
    std::uint32_t m_Serial;
};

// Takes the first name off a list such as "m_Colour, m_Strength, &Lamp::Toggle".
std::string_view TakeName(std::string_view& names);

// A record that stands in a field lists its own: `ENGINE_RECORD(m_Colour, m_Strength)` as its last line. If it has a function
// `OnFieldsSet()`, that is called after they have been read.
template <class T>
concept Record = requires(T& record) { record.VisitFields([](std::string_view, auto&...) {}); };

// A field that the source doesn't mention keeps the value it had, so a record's initialisers serve
// as defaults. Names are gathered even for absent fields, because ForbidOthers() needs the whole
// list.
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
    // The comma fold runs from left to right, so each TakeName() takes the name that belongs to
    // the field of that turn.
    value.VisitFields([&](std::string_view names, auto&... fields) { (read(TakeName(names), fields), ...); });
    source.ForbidOthers(known);
    if constexpr (requires { value.OnFieldsSet(); })
        value.OnFieldsSet();
}

// Everything else.
template <class T>
void ReadValue(const Source&, T&)
{
    // The condition depends on T, so it fails only when somebody uses this overload, not when the
    // header is parsed.
    static_assert(sizeof(T) == 0, "files can't fill this field: a struct needs ENGINE_RECORD(m_One, m_Other) as its last line");
}

// Decides at compile time whether a type has to be walked for references. Containers ask their
// elements: a vector of optional Refs leads through the vector and the optional to Ref, which says
// true. A record counts even if none of its fields holds a reference; LeadValue() then drops out
// at each field.
template <class T>
inline constexpr bool HOLDS_REFS = Record<T>;
template <class T>
inline constexpr bool HOLDS_REFS<Ref<T>> = true;
template <class T>
inline constexpr bool HOLDS_REFS<std::optional<T>> = HOLDS_REFS<T>;
template <class T>
inline constexpr bool HOLDS_REFS<std::vector<T>> = HOLDS_REFS<T>;
template <class T, std::size_t N>
inline constexpr bool HOLDS_REFS<std::array<T, N>> = HOLDS_REFS<T>;
// Only the mapped values are asked about, as LeadValue() walks those and leaves the keys alone.
template <class K, class T, class... More>
inline constexpr bool HOLDS_REFS<std::map<K, T, More...>> = HOLDS_REFS<T>;
template <class K, class T, class... More>
inline constexpr bool HOLDS_REFS<std::unordered_map<K, T, More...>> = HOLDS_REFS<T>;

// The order of the branches matters. Maps also have begin(), so they must be caught before the
// other containers, or the loop would be handed pairs of key and value. What is left at the end is
// an optional, which is led only if it holds something.
template <class T>
void LeadValue(const Copying& copying, T& value)
{
    if constexpr (!HOLDS_REFS<T>)
        return;
    else if constexpr (Record<T>)
        value.VisitFields([&](std::string_view, auto&... fields) { (LeadValue(copying, fields), ...); });
    else if constexpr (requires { copying.Lead(value); })
        copying.Lead(value);
    else if constexpr (requires { value.Lead(copying); })
        value.Lead(copying);
    else if constexpr (requires { typename T::mapped_type; })
        for (auto& [key, element] : value)
            LeadValue(copying, element);
    else if constexpr (requires { value.begin(); })
        for (auto& element : value)
            LeadValue(copying, element);
    else if (value)
        LeadValue(copying, *value);
}

// Gives LeadValue() a signature without T, so that a pointer to it fits in a table. The value must
// really be a T.
template <class T>
void LeadField(const Copying& copying, void* value)
{
    LeadValue(copying, *static_cast<T*>(value));
}
// One table for each type, with T known only inside: how to read, assign and lead a value. The
// last entry is null for types without references. Being a variable with a lasting address, it can
// be pointed to by each member of that type.
template <class T>
inline constexpr sFieldType FIELD_TYPE{
    [](const Source& source, void* value) { ReadValue(source, *static_cast<T*>(value)); },
    [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
    HOLDS_REFS<T> ? LeadField<T> : nullptr,
};

// Gathers the members of a class from one of its objects.
class FieldList
{
public:
    // This must be the object whose fields are then added, since AddField() subtracts its address
    // from theirs.
    explicit FieldList(const Object& object) : m_Start(reinterpret_cast<const char*>(&object)) {}

    // The names must stand in the same order as the members. With an empty list the fold does
    // nothing, and names goes unused.
    template <class... Members>
    void Add([[maybe_unused]] std::string_view names, Members&&... members)
    {
        (AddOne(TakeName(names), members), ...);
    }

    // Inherited members come first, because ListFields() calls the one of Super before adding its
    // own.
    std::vector<sClassMember> m_Members;

private:
    // Takes whatever is not a member function; those match the more specialised overloads below.
    template <class Field>
    void AddOne(std::string_view name, Field& field)
    {
        AddField(name, &field, FIELD_TYPE<Field>);
    }
    // A function without parameters accepts any argument and ignores it. With a null object
    // nothing is called, and the result only tells that the call would fit.
    template <class Return, class Of>
    void AddOne(std::string_view name, Return (Of::*function)())
    {
        AddFunction(name, &function,
                    [](Object* object, const sClassMember::FunctionBits& stored, const sArgument&)
                    {
                        if (object)
                            (static_cast<Of*>(object)->*Restore<Return (Of::*)()>(stored))();
                        return true;
                    });
    }
    // The result tells whether the argument suits the function. A function taking const int& has
    // int as its Value: an int is passed on, while a float or a text gives false.
    template <class Return, class Of, class Taken>
    void AddOne(std::string_view name, Return (Of::*function)(Taken))
    {
        using Value = std::remove_cvref_t<Taken>;
        AddFunction(name, &function,
                    [](Object* object, const sClassMember::FunctionBits& stored, const sArgument& argument)
                    {
                        const auto call = [&](const Value& value)
                        { (static_cast<Of*>(object)->*Restore<Return (Of::*)(Taken)>(stored))(value); };
                        // Types must be equal; nothing is converted between numbers.
                        if (*argument.m_Type == typeid(Value))
                        {
                            if (object)
                                call(*static_cast<const Value*>(argument.m_Value));
                            return true;
                        }
                        // Texts come from outside, and suit whatever can be made of one.
                        if constexpr (std::is_constructible_v<Value, const std::string&>)
                            if (*argument.m_Type == typeid(std::string))
                            {
                                // Without an object the text isn't converted, so true says only
                                // that the type can be made from a text, not that this text is a
                                // good one.
                                if (object)
                                    call(Value(*static_cast<const std::string*>(argument.m_Value)));
                                return true;
                            }
                        return false;
                    });
    }
    // A pointer to a member function can't be cast to an ordinary pointer, so its bytes are
    // copied. Function must be exactly the type that was stored.
    template <class Function>
    static Function Restore(const sClassMember::FunctionBits& stored)
    {
        Function function;
        std::memcpy(&function, &stored, sizeof function);
        return function;
    }
    void AddField(std::string_view name, const void* field, const sFieldType& type);
    void AddFunction(std::string_view name, const void* function,
                     bool (*call)(Object*, const sClassMember::FunctionBits&, const sArgument&));

    const char* m_Start;
};

// None for an abstract class.
template <class T>
constexpr auto Maker() -> Object* (*)()
{
    // The branch has to be chosen at compile time, as `new T` wouldn't compile for an abstract
    // class.
    if constexpr (std::is_abstract_v<T>)
        return nullptr;
    else
        return []() -> Object*
        {
            T* const made = new T;
            // Field distances count from here.
            assert(static_cast<void*>(static_cast<Object*>(made)) == made && "name the engine's class before the interfaces");
            return made;
        };
}
}

// The base comes last and may contain commas, as a template with several arguments does. Members
// that follow the macro are private until another access label.
#define ENGINE_CLASS(Type, ...)                                              \
public:                                                                      \
    using Super = __VA_ARGS__;                                               \
    using ThisClass = Type;                                                  \
    static const engine::Class& StaticClass();                               \
    const engine::Class& GetClass() const override { return StaticClass(); } \
    void ListFields(engine::FieldList& list) override;                       \
                                                                             \
private:

// StaticClass() builds the class on its first call and asks for that of Super first, so a base is
// complete before its derived class, whatever order the .cpp files are initialised in. The
// reference at the end makes that first call during static initialisation, even if nothing else
// mentions the class.
#define ENGINE_FIELDS(Type, ...)                                                                                           \
    const engine::Class& Type::StaticClass()                                                                               \
    {                                                                                                                      \
        static const engine::Class s_Class(#Type, &Super::StaticClass(), engine::Maker<Type>(), ENGINE_FRAME_HOOKS(Type)); \
        return s_Class;                                                                                                    \
    }                                                                                                                      \
    void Type::ListFields(engine::FieldList& list)                                                                         \
    {                                                                                                                      \
        Super::ListFields(list);                                                                                           \
        list.Add(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__);                                                                 \
    }                                                                                                                      \
    [[maybe_unused]] static const engine::Class& s_##Type##IsRegistered = Type::StaticClass();

// Hands over all names as one text, followed by the fields themselves, so a visitor can change
// them. At least one field is needed, since the comma before them stays.
#define ENGINE_RECORD(...)                \
    template <class Visitor>              \
    void VisitFields(Visitor&& visit)     \
    {                                     \
        visit(#__VA_ARGS__, __VA_ARGS__); \
    }

// The hooks that a class overrides, found inside a member function, where protected ones can be seen.
#define ENGINE_FRAME_HOOKS(Type)                                                                                                           \
    []<class T>(std::type_identity<T>)                                                                                                     \
    {                                                                                                                                      \
        if constexpr (std::is_base_of_v<engine::Component, T>)                                                                             \
            return engine::sFrameHooks{ENGINE_OVERRIDES(T, OnFrame), ENGINE_OVERRIDES(T, OnLateFrame), ENGINE_OVERRIDES(T, OnPhysicsStep), \
                                       T::LATE_ORDER, T::ONE_PER_OBJECT};                                                                  \
        else                                                                                                                               \
            return engine::sFrameHooks{};                                                                                                  \
    }(std::type_identity<Type>())
// The type of &Type::hook names the class that declares the hook. Untouched it is Component's; an
// override in Slot makes it void (Slot::*)(), which differs. Classes derived from Slot then count
// as overriding too.
#define ENGINE_OVERRIDES(Type, hook) !std::is_same_v<decltype(&Type::hook), void (engine::Component::*)()>
