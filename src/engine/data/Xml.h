#pragma once

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class XmlError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// An element of an XML text. It keeps the whole text alive.
class XmlElement
{
public:
    std::string Name() const;
    // None when it is absent, which is not the same as empty.
    std::optional<std::string> Attribute(std::string_view name) const;
    // All text in it and below it.
    std::string Text() const;

    // Direct children, in order: all, or those of one name.
    std::vector<XmlElement> Children(std::string_view name = {}) const;
    std::optional<XmlElement> Child(std::string_view name) const;
    // Those of a name at any depth, in order.
    std::vector<XmlElement> Descendants(std::string_view name) const;

private:
    friend XmlElement ReadXml(std::string_view text);
    struct sNode;
    explicit XmlElement(std::shared_ptr<const sNode> node) : m_Node(std::move(node)) {}

    std::shared_ptr<const sNode> m_Node;
};

// The root element. Throws an XmlError that names the line.
XmlElement ReadXml(std::string_view text);
}
