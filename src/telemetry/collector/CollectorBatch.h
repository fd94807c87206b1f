#pragma once

#include "core/json/JsonValue.h"

namespace game
{
// Some reports as they wait in a file, a line each, and as one request.
class CollectorBatch
{
public:
    // Kinds of lines; what has none of these is an event.
    static constexpr const char *PLAYER = "player", *DEVICE = "device", *USER = "user", *SESSION = "session";

    // Lines that can't be read are left out: the last one is cut off when the game has ended in the middle of it.
    explicit CollectorBatch(std::string_view lines);

    // The same at each attempt, so that the server knows a batch that it has already.
    std::string ToForm(const std::string& appKey, const std::string& timestamp) const;
    std::size_t NumberOfEvents() const { return m_Events.size(); }

private:
    void Add(const Hashtable& report);
    void ChangeUser(const std::string& key, const JsonValue& change);

    // Whom it is about: the next run may know him by another name.
    std::string m_PlayerId;
    ArrayList m_Events;
    Hashtable m_User;
    // Further parts of the form, as they are.
    Hashtable m_Parts;
};
}
