#pragma once

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine
{
class XmlError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// An element of an XML text. It keeps the whole text alive; copies are the same element.
class XmlElement
{
public:
    // With its prefix, such as "android:name", and so for attributes.
    const std::string& Name() const;
    // None when it is absent, which is not the same as empty.
    std::optional<std::string> Attribute(std::string_view name) const;
    const std::vector<std::pair<std::string, std::string>>& Attributes() const;
    // All text in it and below it.
    std::string Text() const;

    // Direct children, in order: all, or those of one name.
    std::vector<XmlElement> Children(std::string_view name = {}) const;
    std::optional<XmlElement> Child(std::string_view name) const;
    // Those of a name at any depth, in order.
    std::vector<XmlElement> Descendants(std::string_view name) const;
    std::optional<XmlElement> Parent() const;
    bool operator==(const XmlElement&) const = default;

    void SetAttribute(std::string_view name, std::string value);
    // In place of all that is in it.
    void SetText(std::string text);
    XmlElement Add(std::string name);
    // A new one of the same text that stands nowhere yet.
    XmlElement Create(std::string name) const;
    // At the end; taken away from where it stood.
    void Append(const XmlElement& child);

    // The element with all in it. With an indent, elements without text of their own get a line for each child.
    std::string Outer(std::string_view indent = {}, std::string_view lineEnd = "\n") const;

private:
    friend XmlElement ReadXml(std::string_view text);
    friend XmlElement MakeXml(std::string rootName);
    struct sNode;
    struct sDocument;
    explicit XmlElement(std::shared_ptr<sNode> node) : m_Node(std::move(node)) {}
    XmlElement With(sNode& node) const;

    std::shared_ptr<sNode> m_Node;
};

// The root element. Throws an XmlError that names the line.
XmlElement ReadXml(std::string_view text);
// The root of a new text.
XmlElement MakeXml(std::string rootName);
// The whole text, with its declaration.
std::string WriteXml(const XmlElement& root, std::string_view indent = "  ", std::string_view lineEnd = "\n");
}
