#pragma once

#include "engine/base/Fields.h"

namespace engine
{
// A function of a component, as a template names it.
struct sBoundCall
{
    Ref<Object> m_Target;
    const sClassMember* m_Function = nullptr;
};

void ReadCalls(const Source& source, const sArgument& argument, std::vector<sBoundCall>& calls);
void RunCalls(std::vector<sBoundCall> calls, const sArgument& argument);

// A stored field: what a template wants to be called when something happens, such as
// `"m_Swiped": ["../Shelves:CollectionShowcase.OnSwipe"]`. Functions that take nothing can be called too. Copies of a tree
// call within the copy. Handlers that come and go while the game runs belong to an Event.
template <class... Taken>
    requires(sizeof...(Taken) <= 1)
class Calls
{
public:
    // In order; those whose object is gone are left out.
    void Raise(const Taken&... value) const { RunCalls(m_Calls, sArgument(value...)); }

    friend void ReadValue(const Source& source, Calls& value)
    {
        const sArgument kind = []
        {
            sArgument argument;
            ((argument.m_Type = &typeid(Taken)), ...);
            return argument;
        }();
        ReadCalls(source, kind, value.m_Calls);
    }
    void Lead(const Copying& copying)
    {
        for (sBoundCall& call : m_Calls)
            copying.Lead(call.m_Target);
    }

private:
    std::vector<sBoundCall> m_Calls;
};
template <class... Taken>
inline constexpr bool HOLDS_REFS<Calls<Taken...>> = true;
}
