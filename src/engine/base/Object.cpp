#include "engine/base/Object.h"

#include <cxxabi.h>
#include <dlfcn.h>

#include <cstdio>
#include <cstdlib>
#include <memory>
#include <vector>

namespace engine
{
sObjectSlot g_Objects[OBJECT_LIMIT];

namespace
{
std::uint32_t s_SlotsUsed = 1;

std::vector<std::uint32_t>& FreeSlots()
{
    static std::vector<std::uint32_t> s_Free;
    return s_Free;
}

std::string FunctionAt(void* address)
{
    Dl_info info{};
    if (!dladdr(address, &info) || !info.dli_sname)
        return {};
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &status), std::free);
    return std::string(", used in ") + (name ? name.get() : info.dli_sname);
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
    m_Generation = ++s_Generation;
    g_Objects[m_Slot] = {m_Generation, m_Generation, this};
}

Object::~Object()
{
    g_Objects[m_Slot] = {};
    FreeSlots().push_back(m_Slot);
}

std::string Object::Describe() const { return "object"; }

void ThrowMissing(std::string_view type, bool isEmpty)
{
    throw MissingReference("Ref<" + std::string(type) + "> " + (isEmpty ? "is empty" : "refers to something destroyed") + FunctionAt(static_cast<char*>(__builtin_return_address(0)) - 1));
}

void LogCurrentException(const Object* object, std::string_view call) noexcept
{
    std::string text = object ? object->Describe() + ": " : std::string();
    text += call;
    try
    {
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
