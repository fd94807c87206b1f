#pragma once

#include "engine/data/Xml.h"

namespace game
{
// The XML of an Apple property list. Each part is an element of a document, made there but not put in: its owner appends it.
class PlistNode
{
public:
    operator const engine::XmlElement&() const { return m_XmlElement; }
    std::string ToString() const { return m_XmlElement.Outer(); }

protected:
    explicit PlistNode(engine::XmlElement element) : m_XmlElement(std::move(element)) {}

    engine::XmlElement m_XmlElement;
};

class PlistString : public PlistNode
{
public:
    PlistString(const engine::XmlElement& document, std::string value) : PlistNode(document.Create("string"))
    {
        m_XmlElement.SetText(std::move(value));
    }
};

class PlistArray : public PlistNode
{
public:
    explicit PlistArray(const engine::XmlElement& document) : PlistNode(document.Create("array")) {}

    void Add(const PlistNode& element) { m_XmlElement.Append(element); }
};

class PlistDictionary : public PlistNode
{
public:
    explicit PlistDictionary(const engine::XmlElement& document) : PlistNode(document.Create("dict")) {}
    // One that stands in the document already.
    static PlistDictionary Wrap(engine::XmlElement element) { return PlistDictionary(std::move(element), true); }

    void Add(std::string key, const PlistNode& value)
    {
        m_XmlElement.Add("key").SetText(std::move(key));
        m_XmlElement.Append(value);
    }
    // Also when it stands in something below.
    bool Contains(std::string_view key) const
    {
        for (const engine::XmlElement& element : m_XmlElement.Descendants("key"))
            if (element.Text() == key)
                return true;
        return false;
    }

private:
    PlistDictionary(engine::XmlElement element, bool) : PlistNode(std::move(element)) {}
};
}
