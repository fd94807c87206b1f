/*
 * Makes assets from the description of their class and starts them. Both ways of making one take
 * hold of the new object first, then set its name, and call Begin last. Begin runs the asset's own
 * functions, each guarded by itself.
 */
#include "engine/resources/Asset.h"

namespace engine
{
const Class& Asset::StaticClass()
{
    static const Class s_Class("Asset", nullptr, nullptr, {});
    return s_Class;
}

void Asset::Begin()
{
    Guarded(this, "OnFieldsSet", [&] { OnFieldsSet(); });
    Guarded(this, "OnCreate", [&] { OnCreate(); });
    // OnCreate may have destroyed the asset.
    if (!IsDestroyed())
        Guarded(this, "OnEnable", [&] { OnEnable(); });
}

Held<Object> MakeAsset(const Class& type, std::string name)
{
    auto* const made = static_cast<Asset*>(type.m_Make());
    const Held<Object> held = Ref<Object>(made);
    made->m_Name = std::move(name);
    made->Begin();
    return held;
}

Held<Object> CopyAsset(const Asset& original)
{
    const Class& type = original.GetClass();
    auto* const made = static_cast<Asset*>(type.m_Make());
    const Held<Object> held = Ref<Object>(made);
    made->m_Name = original.m_Name + "(Clone)";
    // Both have the same class, so a member has the same offset in each. Members without a type
    // are passed over.
    for (const sClassMember& member : type.Members(*made))
        if (member.m_Type)
            member.m_Type->m_Copy(reinterpret_cast<char*>(made) + member.m_Offset,
                                  reinterpret_cast<const char*>(&original) + member.m_Offset);
    made->Begin();
    return held;
}
}
