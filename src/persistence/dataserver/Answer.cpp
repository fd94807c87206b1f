/*
 * Turns the text of an answer into a document, either as it stands or, when it is marked as
 * changes, merged over the packaged one. Change walks the nested tables and leaves lists to Add.
 */
#include "persistence/dataserver/Answer.h"

#include <algorithm>

namespace game
{
namespace
{
constexpr std::string_view CHANGES_KEY = ":changes";

// A member that is no list yet becomes one first. Elements already there are skipped, so the same
// addition can come twice.
void Add(JsonValue& member, const ArrayList& more)
{
    ArrayList* const known = member.As<ArrayList>();
    ArrayList& list = known ? *known : member.Become<ArrayList>();
    for (const JsonValue& element : more)
        if (std::ranges::find(list, element) == list.end())
            list.push_back(element);
}

void Change(Hashtable& table, const Hashtable& changes)
{
    for (const auto& [key, value] : changes)
    {
        // "Apps+" with a list extends "Apps". With another kind of value the plus stays part of
        // the name.
        const auto* const more = key.ends_with('+') ? value.As<ArrayList>() : nullptr;
        const auto* const inner = value.As<Hashtable>();
        JsonValue* const known = table.Find(key);
        if (more)
            Add(table[std::string_view(key).substr(0, key.size() - 1)], *more);
        else if (value.IsNull())
            table.Remove(key);
        else if (inner && known && known->As<Hashtable>())
            Change(*known->As<Hashtable>(), *inner);
        else
            table[key] = value;
    }
}
}

JSONFile ReadAnswer(const std::string& key, std::string_view answer)
{
    JSONFile document;
    document.ParseFromString(answer);
    if (!document.Values().TryGetValue<bool>(CHANGES_KEY).value_or(false))
        return document;
    // Otherwise the marker would be merged into the result as a member.
    document.Values().Remove(CHANGES_KEY);
    JSONFile whole;
    whole.Initialize(JSONFile::DefaultPathWithKey(key).value_or(""));
    Change(whole.Values(), document.Values());
    return whole;
}
}
