#include "engine/data/Xml.h"

#include <pugixml.hpp>

#include <algorithm>

namespace engine
{
struct XmlElement::sNode
{
    std::shared_ptr<const pugi::xml_document> m_Document;
    pugi::xml_node m_Node;

    XmlElement With(pugi::xml_node node) const { return XmlElement(std::make_shared<sNode>(m_Document, node)); }
};

namespace
{
void AddText(const pugi::xml_node& node, std::string& text)
{
    for (const pugi::xml_node& child : node.children())
        if (child.type() == pugi::node_element)
            AddText(child, text);
        else
            text += child.value();
}

template <class Add>
void Walk(const pugi::xml_node& node, std::string_view name, const Add& add)
{
    for (const pugi::xml_node& child : node.children())
        if (child.type() == pugi::node_element)
        {
            if (child.name() == name)
                add(child);
            Walk(child, name, add);
        }
}
}

std::string XmlElement::Name() const { return m_Node->m_Node.name(); }

std::optional<std::string> XmlElement::Attribute(std::string_view name) const
{
    const pugi::xml_attribute attribute = m_Node->m_Node.attribute(std::string(name).c_str());
    return attribute ? std::optional<std::string>(attribute.value()) : std::nullopt;
}

std::string XmlElement::Text() const
{
    std::string text;
    AddText(m_Node->m_Node, text);
    return text;
}

std::vector<XmlElement> XmlElement::Children(std::string_view name) const
{
    std::vector<XmlElement> children;
    for (const pugi::xml_node& child : m_Node->m_Node.children())
        if (child.type() == pugi::node_element && (name.empty() || child.name() == name))
            children.push_back(m_Node->With(child));
    return children;
}

std::optional<XmlElement> XmlElement::Child(std::string_view name) const
{
    const pugi::xml_node child = m_Node->m_Node.child(std::string(name).c_str());
    return child ? std::optional<XmlElement>(m_Node->With(child)) : std::nullopt;
}

std::vector<XmlElement> XmlElement::Descendants(std::string_view name) const
{
    std::vector<XmlElement> found;
    Walk(m_Node->m_Node, name, [&](const pugi::xml_node& node) { found.push_back(m_Node->With(node)); });
    return found;
}

XmlElement ReadXml(std::string_view text)
{
    auto document = std::make_shared<pugi::xml_document>();
    const pugi::xml_parse_result result = document->load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata);
    if (!result || !document->document_element())
    {
        const std::string_view before = text.substr(0, std::min(text.size(), std::size_t(std::max<std::ptrdiff_t>(result.offset, 0))));
        const auto line = 1 + std::count(before.begin(), before.end(), '\n');
        throw XmlError("line " + std::to_string(line) + ": " + (result ? "there is no element" : result.description()));
    }
    const pugi::xml_node root = document->document_element();
    return XmlElement(std::make_shared<XmlElement::sNode>(std::move(document), root));
}
}
