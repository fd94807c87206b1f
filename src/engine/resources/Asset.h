#pragma once

#include "engine/base/Fields.h"

namespace engine
{
template <class T>
Held<T> MakeAsset(std::string name = {});

// Data that lives outside scenes: a sound, a material, a table of settings.
class Asset : public Object
{
public:
    using ThisClass = Asset;
    static const Class& StaticClass();
    std::string Describe() const override { return m_Name; }
    const std::string& Name() const { return m_Name; }

private:
    friend class TemplateLoader;
    template <class T>
    friend Held<T> MakeAsset(std::string name);
    std::string m_Name;
};

// One made at run time. It goes with the last who holds it.
template <class T>
Held<T> MakeAsset(std::string name)
{
    T* const made = static_cast<T*>(T::StaticClass().m_Make());
    made->Asset::m_Name = std::move(name);
    return Ref<T>(made);
}
}
