#pragma once

#include <string>

namespace game
{
// Who the user is, without a name: an id that is made on the device and kept.
class PersistentData
{
public:
    static const std::string& PrivateId();
};
}
