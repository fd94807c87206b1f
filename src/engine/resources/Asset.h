#pragma once

#include "engine/base/Fields.h"

namespace engine
{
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
    std::string m_Name;
};
}
