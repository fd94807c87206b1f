#pragma once

#include "engine/base/Log.h"

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine
{
class Class;
class Object;

// What is known of one object's place in the table. Each number equals the object's generation while it holds, else 0.
struct sObjectSlot
{
    std::uint32_t m_Alive;
    std::uint32_t m_Readable;
    Object* m_Object;
};

// Fixed in place, so that a test of a Ref is two loads. Untouched pages cost nothing. Slot 0 stays empty.
inline constexpr std::uint32_t OBJECT_LIMIT = 1u << 20;
extern sObjectSlot g_Objects[OBJECT_LIMIT];

// Thrown by `->` on a Ref that is empty, or whose object was destroyed so long ago that its remains are gone; and by
// functions of a destroyed object that would look at the world or change it.
class MissingReference : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// The name of a type, also of one that is declared only.
template <class T>
constexpr std::string_view TypeName()
{
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.find("T = ") + 4);
    return text.substr(0, text.find_first_of(";]"));
}

[[noreturn]] void ThrowMissing(std::string_view type, bool isEmpty);

// Refers to an object of the world, and tests false once that is destroyed. Two words, copied freely; T may be
// declared only, or be an interface that the object's class implements.
template <class T>
class Ref
{
    static void Accept(T*);

public:
    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) {}

    Ref(T* object) : m_Object(object)
    {
        if (object)
        {
            m_Slot = object->m_Slot;
            m_Generation = object->m_Generation;
        }
    }
    // Of a derived class, so that `this` serves for an interface.
    template <class U, class = decltype(Accept(static_cast<U*>(nullptr)))>
    Ref(U* object) : m_Object(object)
    {
        if (object)
        {
            m_Slot = object->m_Slot;
            m_Generation = object->m_Generation;
        }
    }
    // T may be an interface of the object's class. The owner may be a Ref itself.
    template <class Owner>
    Ref(const Owner& owner, T* part) : m_Object(part), m_Slot(owner.m_Slot), m_Generation(owner.m_Generation)
    {
    }

    // Not a concept: the compiler would remember "no" for the whole file when a class was asked about before it was complete.
    template <class U, class = decltype(Accept(static_cast<U*>(nullptr)))>
    Ref(const Ref<U>& other) : m_Object(other.m_Object), m_Slot(other.m_Slot), m_Generation(other.m_Generation)
    {
    }

    explicit operator bool() const { return g_Objects[m_Slot].m_Alive == m_Generation; }

    // Always inlined, so that the message can name the function that it stands in.
    [[gnu::always_inline]] T* operator->() const
    {
        if (g_Objects[m_Slot].m_Readable != m_Generation) [[unlikely]]
            ThrowMissing(TypeName<T>(), m_Slot == 0);
        return m_Object;
    }
    [[gnu::always_inline]] T& operator*() const { return *operator->(); }

    // Never used again after the object is gone.
    std::uint64_t Id() const { return std::uint64_t(m_Generation) << 32 | m_Slot; }

    bool operator==(const Ref& other) const { return Id() == other.Id(); }
    bool operator==(std::nullptr_t) const { return !*this; }
    auto operator<=>(const Ref& other) const { return Id() <=> other.Id(); }

private:
    template <class>
    friend class Ref;
    friend class Copying;

    T* m_Object = nullptr;
    std::uint32_t m_Slot = 0;
    std::uint32_t m_Generation = 1;
};
template <class T>
Ref(T*) -> Ref<T>;

// Base of everything that the world owns: scene objects, components, assets. A plain class that hears events derives
// from it too; a Ref to one tests false from its destructor on. They belong to the main thread: others may carry a Ref
// around, and post a call that uses it.
class Object
{
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    virtual const Class& GetClass() const;
    virtual void ListFields(class FieldList&) {}
    virtual std::string Describe() const;
    bool IsDestroyed() const { return g_Objects[m_Slot].m_Alive != m_Generation; }

protected:
    Object();
    // Its stored fields have their values, from a file or from the object that it is a copy of. Runs before all other hooks, and
    // for templates too.
    virtual void OnFieldsSet() {}
    // Runs when the world destroys it, while everything still works. Files, threads and pictures are let go here.
    virtual void OnDestroy() {}
    // Throws MissingReference once it is destroyed.
    void MustExist() const
    {
        if (IsDestroyed()) [[unlikely]]
            ThrowDestroyed();
    }
    // Runs long after the destruction, when others may be gone: put nothing in it but what members do themselves.
    virtual ~Object();

private:
    template <class>
    friend class Ref;
    friend class World;
    friend class RoutineRunner;
    friend class TemplateLoader;
    friend class Copying;
    friend class Physics;
    friend void AddHolder(std::uint64_t id, int change) noexcept;
    [[noreturn]] void ThrowDestroyed() const;

    std::uint32_t m_Slot;
    std::uint32_t m_Generation;
    bool m_IsDying = false;
    int m_Holders = 0;
    // Its counterpart while a tree is being copied.
    mutable std::uint32_t m_CopySerial = 0;
    mutable Object* m_Copy = nullptr;
};

void LogCurrentException(const Object* object, std::string_view call) noexcept;

// Runs a call into the game. What it throws ends that call only.
template <class Call>
bool Guarded(const Object* object, std::string_view name, Call&& call) noexcept
{
    try
    {
        call();
        return true;
    }
    catch (...)
    {
        LogCurrentException(object, name);
        return false;
    }
}
}

template <class T>
struct std::hash<engine::Ref<T>>
{
    std::size_t operator()(const engine::Ref<T>& ref) const noexcept { return ref.Id() * 0x9E3779B97F4A7C15u; }
};
