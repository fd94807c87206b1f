/*
 * Registers each class by name as it is constructed, and answers searches by name or base from
 * that one map.
 */
#include "engine/base/Class.h"

#include "engine/base/Fields.h"

namespace engine
{
namespace
{
std::map<std::string_view, const Class*>& Classes()
{
    static std::map<std::string_view, const Class*> s_Classes;
    return s_Classes;
}
}

Class::Class(std::string_view name, const Class* base, Object* (*make)(), sFrameHooks hooks)
    : m_Name(name), m_Base(base), m_Make(make), m_Hooks(hooks)
{
    // The first class of a name stays in the map, and Find goes on returning it.
    if (!Classes().emplace(name, this).second)
        LogError("two classes are called " + std::string(name));
}

const Class* Class::Find(std::string_view name)
{
    const auto found = Classes().find(name);
    return found == Classes().end() ? nullptr : found->second;
}

std::vector<std::string_view> Class::NamesOfDerived(bool areAbstractOnesMeant) const
{
    std::vector<std::string_view> names;
    for (const auto& [name, known] : Classes())
        if ((known->m_Make || areAbstractOnesMeant) && known->Is(*this))
            names.push_back(name);
    return names;
}

const std::vector<sClassMember>& Class::Members(Object& object) const
{
    // The members are listed once, from the first object given, and serve all later calls. They
    // must therefore not differ between objects of the class.
    if (!std::exchange(m_AreMembersKnown, true))
    {
        FieldList list(object);
        object.ListFields(list);
        m_Members = std::move(list.m_Members);
    }
    return m_Members;
}
}
