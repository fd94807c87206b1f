/*
 * Reads XML into a tree of its own that can be changed, and writes it out again. ReadXml lets
 * pugixml parse the text, then Fill copies the result node by node, so the parser's tree is not
 * needed later. The nodes belong to one sDocument and point to each other with plain pointers; an
 * XmlElement is a node's address that shares ownership of the whole document. Values and texts are
 * cleaned when they are read, and escaped when Write puts them out.
 */
#include "engine/data/Xml.h"

#include "engine/data/Characters.h"

#include <pugixml.hpp>

#include <algorithm>
#include <deque>

namespace engine
{
// An element, or a piece of text, which has no name.
struct XmlElement::sNode
{
    sDocument* m_Document = nullptr;
    // Null for a root, and for an element that was created but not yet placed or was taken out by
    // SetText.
    sNode* m_Parent = nullptr;
    std::string m_Name, m_Text;
    std::vector<std::pair<std::string, std::string>> m_Attributes;
    std::vector<sNode*> m_Children;

    bool IsElement() const { return !m_Name.empty(); }
    sNode& Add(std::string name, std::string text = {});
    void Fill(const pugi::xml_node& source, int depth);
    void AddText(std::string& text) const;
    template <class Found>
    void Walk(std::string_view name, const Found& found);
    void Write(std::string& text, std::string_view indent, std::string_view lineEnd, int depth) const;
};

// Owns all that was ever made for one text, so that elements can be moved about and referred to freely.
struct XmlElement::sDocument
{
    // A deque does not move its nodes when it grows at the end, which the plain pointers between
    // them and in each XmlElement depend on. Nodes that are taken out of the tree stay here until
    // the document goes.
    std::deque<sNode> m_Nodes;

    sNode& Make(std::string name, std::string text = {})
    {
        sNode& node = m_Nodes.emplace_back();
        node.m_Document = this;
        node.m_Name = std::move(name);
        node.m_Text = std::move(text);
        return node;
    }
};

namespace
{
// Deeper nesting is taken for an attack.
constexpr int DEEPEST = 500;

// XML has no way to write other control characters.
bool IsAllowed(char character)
{
    // The cast matters for UTF-8: bytes from 0x80 up would be negative as signed chars, and so
    // count as below a blank.
    return static_cast<unsigned char>(character) >= ' ' || character == '\n' || character == '\t' || character == '\r';
}

// Some writers make two references of a character beyond U+FFFF (&#55357;&#56962;), and the parser writes each half as if it were a
// character of its own: ED and two more bytes.
void JoinReferences(std::string& text)
{
    const auto goesOn = [&](std::size_t at) { return (text[at] & 0xC0) == 0x80; };
    const auto half = [&](std::size_t at) -> char32_t
    {
        const bool isWhole = at + 2 < text.size() && text[at] == '\xED' && goesOn(at + 1) && goesOn(at + 2);
        // ED A0 BD gives 0xD000 | 0x20 << 6 | 0x3D = 0xD83D, which is 55357. 0 means that no whole
        // three-byte character of this kind stands there.
        return isWhole ? 0xD000 | (text[at + 1] & 0x3F) << 6 | (text[at + 2] & 0x3F) : 0;
    };
    // The second half is looked for 3 bytes on. With ED A0 BD and ED BA 82, the six bytes become
    // the four of U+1F682. The search goes on at place + 1, as the later bytes of a UTF-8
    // character are below 0xC0 and so never ED.
    for (std::size_t place = text.find('\xED'); place != std::string::npos; place = text.find('\xED', place + 1))
        if (const char32_t character = JoinHalves(half(place), half(place + 3)))
        {
            std::string joined;
            AppendCharacter(joined, character);
            text.replace(place, 6, joined);
        }
}

std::string Clean(std::string text)
{
    JoinReferences(text);
    std::erase_if(text, [](char character) { return !IsAllowed(character); });
    return text;
}

void Escape(std::string& text, std::string_view raw, bool isAttribute)
{
    for (const char character : raw)
        if (character == '&')
            text += "&amp;";
        else if (character == '<')
            text += "&lt;";
        else if (character == '>')
            text += "&gt;";
        else if (character == '"' && isAttribute)
            text += "&quot;";
        // Readers turn them into blanks or single line feeds.
        else if (character == '\r' || (isAttribute && (character == '\n' || character == '\t')))
            text += "&#" + std::to_string(int(character)) + ";";
        else if (IsAllowed(character))
            text += character;
}
}

XmlElement::sNode& XmlElement::sNode::Add(std::string name, std::string text)
{
    sNode& child = m_Document->Make(std::move(name), std::move(text));
    child.m_Parent = this;
    m_Children.push_back(&child);
    return child;
}

void XmlElement::sNode::Fill(const pugi::xml_node& source, int depth)
{
    // Fill, AddText, Walk and Write call themselves once per level, so the limit also bounds their
    // use of the stack for a tree as it was read.
    if (depth > DEEPEST)
        throw XmlError("the elements are nested too deeply");
    for (const pugi::xml_attribute& attribute : source.attributes())
        m_Attributes.emplace_back(attribute.name(), Clean(attribute.value()));
    // The parse options leave out comments and processing instructions, so what is not an element
    // is text or CDATA. Both become plain text nodes, and what was a CDATA section is later
    // written with escapes.
    for (const pugi::xml_node& child : source.children())
        if (child.type() == pugi::node_element)
            Add(child.name()).Fill(child, depth + 1);
        else if (std::string text = Clean(child.value()); !text.empty())
            Add("", std::move(text));
}

void XmlElement::sNode::AddText(std::string& text) const
{
    text += m_Text;
    for (const sNode* child : m_Children)
        child->AddText(text);
}

// Visits matching elements in document order, an element before those inside it, and looks for
// more within those that match.
template <class Found>
void XmlElement::sNode::Walk(std::string_view name, const Found& found)
{
    for (sNode* child : m_Children)
    {
        if (child->m_Name == name)
            found(*child);
        child->Walk(name, found);
    }
}

void XmlElement::sNode::Write(std::string& text, std::string_view indent, std::string_view lineEnd, int depth) const
{
    if (!IsElement())
        return Escape(text, m_Text, false);
    text += "<" + m_Name;
    for (const auto& [name, value] : m_Attributes)
    {
        text += " " + name + "=\"";
        Escape(text, value, true);
        text += '"';
    }
    if (m_Children.empty())
    {
        text += " />";
        return;
    }
    text += '>';
    const auto isBlank = [](const sNode* child)
    { return !child->IsElement() && child->m_Text.find_first_not_of(" \t\r\n") == std::string::npos; };
    // Lines may be added only where they change no text. An element with "x" beside a child
    // element stays as it is. With only blanks around its child elements, these blanks are dropped
    // for new lines. With blanks and nothing else, they are taken for its content and kept.
    const bool hasText =
        std::any_of(m_Children.begin(), m_Children.end(), [&](const sNode* child) { return !child->IsElement() && !isBlank(child); }) ||
        std::all_of(m_Children.begin(), m_Children.end(), isBlank);
    const bool hasLines = !indent.empty() && !hasText;
    const auto beginLine = [&](int steps)
    {
        text += lineEnd;
        while (steps-- > 0)
            text += indent;
    };
    for (const sNode* child : m_Children)
    {
        if (hasLines && isBlank(child))
            continue;
        if (hasLines)
            beginLine(depth + 1);
        // Within a text, blanks and line breaks count.
        child->Write(text, hasLines ? indent : std::string_view(), lineEnd, depth + 1);
    }
    if (hasLines)
        beginLine(depth);
    text += "</" + m_Name + ">";
}

// It shares the document's life.
XmlElement XmlElement::With(sNode& node) const { return XmlElement(std::shared_ptr<sNode>(m_Node, &node)); }

const std::string& XmlElement::Name() const { return m_Node->m_Name; }
const std::vector<std::pair<std::string, std::string>>& XmlElement::Attributes() const { return m_Node->m_Attributes; }

std::optional<std::string> XmlElement::Attribute(std::string_view name) const
{
    for (const auto& [known, value] : m_Node->m_Attributes)
        if (known == name)
            return value;
    return {};
}

std::string XmlElement::Text() const
{
    std::string text;
    m_Node->AddText(text);
    return text;
}

std::vector<XmlElement> XmlElement::Children(std::string_view name) const
{
    std::vector<XmlElement> children;
    for (sNode* child : m_Node->m_Children)
        if (child->IsElement() && (name.empty() || child->m_Name == name))
            children.push_back(With(*child));
    return children;
}

std::optional<XmlElement> XmlElement::Child(std::string_view name) const
{
    for (sNode* child : m_Node->m_Children)
        if (child->m_Name == name)
            return With(*child);
    return {};
}

std::vector<XmlElement> XmlElement::Descendants(std::string_view name) const
{
    std::vector<XmlElement> found;
    m_Node->Walk(name, [&](sNode& node) { found.push_back(With(node)); });
    return found;
}

std::optional<XmlElement> XmlElement::Parent() const { return m_Node->m_Parent ? std::optional(With(*m_Node->m_Parent)) : std::nullopt; }

void XmlElement::SetAttribute(std::string_view name, std::string value)
{
    for (auto& [known, old] : m_Node->m_Attributes)
        if (known == name)
        {
            old = std::move(value);
            return;
        }
    m_Node->m_Attributes.emplace_back(name, std::move(value));
}

void XmlElement::SetText(std::string text)
{
    // The old children lose their parent but stay in the document, so an XmlElement that refers to
    // one remains valid and can be appended again.
    for (sNode* child : std::exchange(m_Node->m_Children, {}))
        child->m_Parent = nullptr;
    if (!text.empty())
        m_Node->Add("", std::move(text));
}

XmlElement XmlElement::Add(std::string name) { return With(m_Node->Add(std::move(name))); }
XmlElement XmlElement::Create(std::string name) const { return With(m_Node->m_Document->Make(std::move(name))); }

void XmlElement::Append(const XmlElement& child)
{
    sNode& moved = *child.m_Node;
    // Another document's nodes could die while this one still points to them.
    if (moved.m_Document != m_Node->m_Document)
        throw XmlError("\"" + moved.m_Name + "\" belongs to another text");
    // The walk starts at this element itself, so that appending it to itself is refused as well. A
    // loop in the tree would make Write and Text run without end. Both checks come before the
    // first change, so a refusal leaves the tree as it was.
    for (const sNode* above = m_Node.get(); above; above = above->m_Parent)
        if (above == &moved)
            throw XmlError("\"" + moved.m_Name + "\" cannot stand in itself");
    if (moved.m_Parent)
        std::erase(moved.m_Parent->m_Children, &moved);
    moved.m_Parent = m_Node.get();
    m_Node->m_Children.push_back(&moved);
}

std::string XmlElement::Outer(std::string_view indent, std::string_view lineEnd) const
{
    std::string text;
    m_Node->Write(text, indent, lineEnd, 0);
    return text;
}

XmlElement ReadXml(std::string_view text)
{
    pugi::xml_document parsed;
    // By default pugixml drops pieces that are nothing but blanks. They are kept here, since a
    // blank between two elements within a text counts.
    const pugi::xml_parse_result result = parsed.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata);
    if (!result || !parsed.document_element())
    {
        const std::string_view before = text.substr(0, std::min(text.size(), std::size_t(std::max<std::ptrdiff_t>(result.offset, 0))));
        const auto line = 1 + std::count(before.begin(), before.end(), '\n');
        throw XmlError("line " + std::to_string(line) + ": " + (result ? "there is no element" : result.description()));
    }
    XmlElement root = MakeXml(parsed.document_element().name());
    root.m_Node->Fill(parsed.document_element(), 0);
    return root;
}

XmlElement MakeXml(std::string rootName)
{
    const auto document = std::make_shared<XmlElement::sDocument>();
    // The pointer leads to the root node but counts as an owner of the document. Two XmlElements
    // are equal when they point to the same node.
    return XmlElement(std::shared_ptr<XmlElement::sNode>(document, &document->Make(std::move(rootName))));
}

std::string WriteXml(const XmlElement& root, std::string_view indent, std::string_view lineEnd)
{
    return "<?xml version=\"1.0\" encoding=\"utf-8\"?>" + std::string(lineEnd) + root.Outer(indent, lineEnd);
}
}
