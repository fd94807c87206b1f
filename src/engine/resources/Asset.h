#pragma once

#include "engine/base/Fields.h"
#include "engine/base/Operation.h"

namespace engine
{
// Data that lives outside scenes: a sound, a material, a table of settings. One that is packaged stays loaded; one that is
// made at run time lives as long as somebody holds it.
class Asset : public Object
{
public:
    using ThisClass = Asset;
    static const Class& StaticClass();
    std::string Describe() const override { return m_Name; }

    // At first the last part of its path.
    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }

protected:
    // Once its fields have their values, whether it was loaded or made at run time; and when it goes, before OnDestroy.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    // The game asks for memory. What is not in use at the moment and can be read again may go.
    virtual void OnReleaseUnused() {}

private:
    friend class TemplateLoader;
    friend class World;
    friend Operation ReleaseUnused();
    friend Held<Object> MakeAsset(const Class& type, std::string name);
    friend Held<Object> CopyAsset(const Asset& original);
    void Begin();

    std::string m_Name;
};

Held<Object> MakeAsset(const Class& type, std::string name);
// With the stored fields of another. What these refer to is shared.
Held<Object> CopyAsset(const Asset& original);

// One made at run time. It goes with the last who holds it.
template <class T>
Held<T> MakeAsset(std::string name = {})
{
    return ToRef<T>(&*MakeAsset(T::StaticClass(), std::move(name)));
}
}
