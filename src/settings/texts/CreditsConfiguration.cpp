/*
 * Flattens the tree of credits into one text, in which each node gives its name, its entries, its
 * children and an empty line, in this order.
 */
#include "settings/texts/CreditsConfiguration.h"

#include "persistence/configuration/ReadSetting.h"

namespace game
{
ENGINE_FIELDS(CreditsConfiguration)

namespace
{
const ArrayList* FindList(const Hashtable& table, std::string_view key)
{
    const JsonValue* const value = table.Find(key);
    return value ? value->As<ArrayList>() : nullptr;
}
}

void CreditsConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    // Without such a list the earlier content stays.
    if (const ArrayList* const nodes = FindList(document.Values(), "Credits"))
        m_Content = Parse(*nodes);
}

std::string CreditsConfiguration::Parse(const ArrayList& nodes)
{
    std::string text;
    for (const JsonValue& value : nodes)
    {
        const Hashtable* const node = value.As<Hashtable>();
        if (!node)
            continue;
        const ArrayList* const children = FindList(*node, "Children");
        // A heading with children has an empty line below it. Art with the child Trains, whose
        // entry is A, gives Art, an empty line, Trains, A and two empty lines.
        if (const std::string name = ReadSetting(*node, "Name", ""); !name.empty())
            text += name + (children && !children->empty() ? "\n\n" : "\n");
        for (const std::string& entry : node->GetTexts("Entries"))
            text += entry + "\n";
        if (children)
            text += Parse(*children);
        text += "\n";
    }
    return text;
}
}
