/*
 * Gives each Object a slot in g_Objects and a generation, which a Ref compares with its own to
 * learn whether the object is still there. Constructor and destructor take slots from one free
 * list and return them without a lock, so both must stay on one thread. The rest words and logs
 * the errors.
 */
#include "engine/base/Object.h"

#include "engine/base/Class.h"

#include <cstdio>
#include <cstdlib>
#include <vector>

namespace engine
{
sObjectSlot g_Objects[OBJECT_LIMIT];

namespace
{
std::uint32_t s_SlotsUsed = 1;

// Made on first use, so that objects built before main find it ready.
std::vector<std::uint32_t>& FreeSlots()
{
    static std::vector<std::uint32_t> s_Free;
    return s_Free;
}
}

Object::Object()
{
    auto& free = FreeSlots();
    if (free.empty())
    {
        if (s_SlotsUsed == OBJECT_LIMIT)
        {
            std::fputs("more objects than the engine can hold\n", stderr);
            std::abort();
        }
        free.push_back(s_SlotsUsed++);
        g_Objects[free.back()].m_Object = nullptr;
    }
    m_Slot = free.back();
    free.pop_back();
    static std::uint32_t s_Generation = 1;
    // Begins at 2, as an empty Ref holds 1. A reused slot gets a new number, so old Refs to it
    // fail.
    m_Generation = ++s_Generation;
    g_Objects[m_Slot] = {m_Generation, m_Generation, this};
}

Object::~Object()
{
    g_Objects[m_Slot] = {};
    FreeSlots().push_back(m_Slot);
}

const Class& Object::GetClass() const
{
    static const Class s_Class("Object", nullptr, nullptr, {});
    return s_Class;
}

std::string Object::Describe() const { return "object"; }

void ThrowMissing(std::string_view type, bool isEmpty)
{
    // One byte back lies within the call; the return address itself may already belong to the next
    // function.
    throw MissingReference("Ref<" + std::string(type) + "> " + (isEmpty ? "is empty" : "refers to something destroyed") + ", used in " +
                           FunctionAt(static_cast<char*>(__builtin_return_address(0)) - 1));
}

void Object::ThrowDestroyed() const { throw MissingReference(Describe() + " is destroyed"); }

void LogCurrentException(const Object* object, std::string_view call) noexcept
{
    std::string text = object ? object->Describe() + ": " : std::string();
    text += call;
    try
    {
        // Needs an exception in flight: outside a catch block this ends the program.
        throw;
    }
    catch (const std::exception& exception)
    {
        text += std::string(": ") + exception.what();
    }
    catch (...)
    {
        text += ": an exception of unknown type";
    }
    LogError(text);
}
}
