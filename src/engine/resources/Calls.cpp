/*
 * Turns the texts of a template into calls that are ready to run. Each text is split into a
 * component and a function, which is looked up among the members of the component's class. Running
 * them needs no more search by name.
 */
#include "engine/resources/Calls.h"

#include "engine/scene/Component.h"

namespace engine
{
namespace
{
// "../Panel:Bag.Open"
void ReadCall(const Source& source, const sArgument& argument, std::vector<sBoundCall>& calls)
{
    const std::string text = source.Text().value_or("");
    // The point is looked for after the colon, since a path like ".." has points too. The example
    // splits into "../Panel:Bag" and "Open".
    const auto colon = text.find(':'), point = text.find('.', colon == text.npos ? 0 : colon);
    if (colon == text.npos || point == text.npos)
        return source.Expected("a component and its function, such as \"../Panel:Bag.Open\"");
    Object* const target = source.Reference(text.substr(0, point), KIND<Component>);
    if (!target)
        return;
    const std::string name = text.substr(point + 1);
    std::vector<std::string_view> known;
    // Call without an object serves as a question here: does the function take this argument?
    for (const sClassMember& member : target->GetClass().Members(*target))
        if (member.m_Call && member.Call(nullptr, argument))
        {
            known.push_back(member.m_Name);
            if (member.m_Name == name)
                return void(calls.push_back({target, &member}));
        }
    source.Fail(UnknownName("function that fits", name, known));
}
}

void ReadCalls(const Source& source, const sArgument& argument, std::vector<sBoundCall>& calls)
{
    calls.clear();
    if (!source.IsList())
        return ReadCall(source, argument, calls);
    for (std::size_t i = 0; i < source.Size(); ++i)
        ReadCall(source[i], argument, calls);
}

// Works on a copy of the list, so a called function may change the original. Each target is tested
// just before its call, as an earlier one may have ended it.
void RunCalls(std::vector<sBoundCall> calls, const sArgument& argument)
{
    for (const sBoundCall& call : calls)
        if (call.m_Target)
            call.m_Function->Call(&*call.m_Target, argument);
}
}
