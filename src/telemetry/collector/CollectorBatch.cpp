/*
 * Turns the lines of a waiting file back into one form for the server. The constructor reads line
 * by line, Add sorts each report by its kind, and ChangeUser folds repeated changes of one
 * property into a single one. ToForm then only writes out what has been gathered, so the same
 * lines with the same key and timestamp give the same request.
 */
#include "telemetry/collector/CollectorBatch.h"

#include "core/json/PemboJson.h"
#include "engine/data/Characters.h"
#include "engine/net/Uri.h"

namespace game
{
namespace
{
constexpr std::string_view ADD = "$inc", APPEND = "$push";

// What comes later replaces what was before, but additions add up and appended texts stand one after the other.
JsonValue Combine(const JsonValue& before, const JsonValue& change)
{
    const auto *const old = before.As<Hashtable>(), *const next = change.As<Hashtable>();
    // Only two tables with the same first key can be joined. A plain value, an empty table or
    // another operation replaces what was there.
    if (!old || !next || old->empty() || next->empty() || old->begin()->Key != next->begin()->Key)
        return change;
    const std::string& operation = next->begin()->Key;
    const JsonValue &first = old->begin()->Value, &second = next->begin()->Value;
    // {"$inc": 1} followed by {"$inc": 2} becomes {"$inc": 3}.
    if (operation == ADD)
        return Hashtable{{operation, first.To<double>() + second.To<double>()}};
    // The first $setOnce of a batch wins, as it would if the changes arrived singly.
    if (operation != APPEND)
        return operation == "$setOnce" ? before : change;
    // The first append holds a single value, later ones already a list: "a", then "b", then "c"
    // gives ["a"], ["a", "b"] and so on.
    ArrayList all = first.As<ArrayList>() ? *first.As<ArrayList>() : ArrayList{first};
    all.push_back(second);
    return Hashtable{{operation, all}};
}
}

CollectorBatch::CollectorBatch(std::string_view lines)
{
    while (!lines.empty())
    {
        // Without a line break find returns npos, and the minimum makes the rest of the text the
        // last line.
        const std::size_t end = std::min(lines.find('\n'), lines.size());
        Add(PemboJson::hashtableFromJson(lines.substr(0, end)));
        // Skips the line break too, but never more than there is: for "ab" without a break, end is
        // 2 and 2 is removed, not 3.
        lines.remove_prefix(std::min(end + 1, lines.size()));
    }
}

void CollectorBatch::Add(const Hashtable& report)
{
    const auto table = [&](std::string_view kind)
    {
        const JsonValue* const value = report.Find(kind);
        return value ? value->As<Hashtable>() : nullptr;
    };
    // The first kind that matches decides, and other kinds in the same report are ignored. Device
    // facts become JSON text here because ToForm takes each further part as a text.
    if (const auto player = report.TryGetValue<std::string>(PLAYER))
        m_PlayerId = *player;
    else if (const Hashtable* const changes = table(USER))
        for (const auto& [key, change] : *changes)
            ChangeUser(key, change);
    else if (const Hashtable* const session = table(SESSION))
        for (const auto& [key, value] : *session)
            m_Parts[key] = value;
    else if (const Hashtable* const device = table(DEVICE))
        m_Parts["metrics"] = PemboJson::toJson(*device);
    else if (!report.empty())
        m_Events.push_back(report);
}

void CollectorBatch::ChangeUser(const std::string& key, const JsonValue& change)
{
    const JsonValue* const before = m_User.Find(key);
    m_User[key] = before ? Combine(*before, change) : change;
}

std::string CollectorBatch::ToForm(const std::string& appKey, const std::string& timestamp) const
{
    const auto part = [](const std::string& name, const std::string& value) { return "&" + name + "=" + engine::PercentEncode(value); };
    std::string form = "app_key=" + engine::PercentEncode(appKey) + part("device_id", m_PlayerId) + part("timestamp", timestamp);
    if (!m_Events.empty())
        form += part("events", PemboJson::toJson(m_Events));
    for (const auto& [name, value] : m_Parts)
        form += part(name, value.To<std::string>());
    if (!m_User.empty())
        form += part("user_details", PemboJson::toJson(Hashtable{{"custom", m_User}}));
    return form;
}
}
