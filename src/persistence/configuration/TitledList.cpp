/*
 * Fills a heading and its list from a table, checking the kind of both members before they are
 * copied, so that a partial table still gives a usable object.
 */
#include "persistence/configuration/TitledList.h"

namespace game
{
TitledList::TitledList(const Hashtable& table)
{
    if (const JsonValue* const name = table.Find("Name"); name && name->As<std::string>())
        Name = *name->As<std::string>();
    if (const JsonValue* const entries = table.Find("Entries"); entries && entries->As<ArrayList>())
        Entries = *entries->As<ArrayList>();
}
}
