/*
 * Turns layer names into numbers by their place in a loaded list, and numbers into bit masks.
 * Lookups by name go through FindLayer. LayerNumber turns a miss into a log entry and -1, while
 * ReadValue reports it at the faulty element of the source.
 */
#include "engine/scene/Layers.h"

#include "engine/resources/Resources.h"

#include <algorithm>

namespace engine
{
// The names of the 32 layers, empty for those that have none.
class LayerList : public Asset
{
    ENGINE_CLASS(LayerList, Asset)

public:
    std::vector<std::string> m_Names;
};
ENGINE_FIELDS(LayerList, m_Names)

std::optional<int> FindLayer(std::string_view name)
{
    // Unnamed layers are empty strings in the list, so an empty name would match the first of
    // them.
    const auto list = Load<LayerList>("Layers");
    if (!list || name.empty())
        return {};
    const auto found = std::find(list->m_Names.begin(), list->m_Names.end(), name);
    return found == list->m_Names.end() ? std::nullopt : std::optional(int(found - list->m_Names.begin()));
}

int LayerNumber(std::string_view name)
{
    const auto number = FindLayer(name);
    if (!number)
        LogError("there is no layer \"" + std::string(name) + "\"");
    return number.value_or(-1);
}

unsigned LayerMask(std::initializer_list<int> numbers)
{
    unsigned mask = 0;
    // Skips the -1 of an unknown name, as a shift by it would be undefined.
    for (const int number : numbers)
        if (number >= 0 && number < 32)
            mask |= 1u << number;
    return mask;
}

unsigned LayerMask(std::initializer_list<std::string_view> names)
{
    unsigned mask = 0;
    for (const std::string_view name : names)
        mask |= LayerMask({LayerNumber(name)});
    return mask;
}

void ReadValue(const Source& source, LayerSet& value)
{
    // With "UI" at place 5, ["-UI"] starts from all bits and gives 0xFFFFFFDF, whereas ["UI",
    // "-GUI"] starts from none.
    unsigned bits = 0;
    if (source.IsNumber())
        ReadValue(source, bits);
    else
        for (std::size_t i = 0; i < source.Size(); ++i)
        {
            const std::string text = source[i].Text().value_or("");
            // Also the count of characters to skip: 1 for "-UI", 0 for "UI".
            const bool isLeftOut = text.starts_with('-');
            const auto number = FindLayer(std::string_view(text).substr(isLeftOut));
            if (!number)
                source[i].Fail("there is no layer \"" + text + "\"");
            else if (isLeftOut)
                bits = (i == 0 ? ~0u : bits) & ~(1u << *number);
            else
                bits |= 1u << *number;
        }
    value = bits;
}
}
