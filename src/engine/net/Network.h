#pragma once

#include "engine/base/Event.h"

#include <optional>
#include <string_view>

struct sockaddr;

namespace engine
{
enum class eNetwork
{
    NONE,
    MOBILE,
    LOCAL,
};

// Whether and how other machines can be reached.
class Network
{
public:
    // Lets the run reach other machines. Until the program does so, only the machine itself can be: so tests never
    // send anything out.
    static void Open();
    static bool IsOpen();

    // At this moment.
    static eNetwork Connection();
    // For tests: in place of the machine's own, until the run ends.
    static void SetConnection(eNetwork connection);

    // As last reported, and false before the first report. That comes in the next frame after anybody has asked.
    static bool IsReachable();
    // Handlers hear of each change, in a frame.
    static Event<bool>& Changed();
};

// Whether an address belongs to the machine itself.
bool IsOwnAddress(const sockaddr& address);
bool IsOwnHost(std::string_view host);
}
