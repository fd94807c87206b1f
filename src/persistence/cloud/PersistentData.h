#pragma once

#include <functional>
#include <string>

namespace game
{
// Who the user is, without a name: an id that is made on the device and kept, and one that the accounts service hands out.
class PersistentData
{
public:
    static constexpr const char* PRIVATE_SAVE_KEY = "PEMBO_UNIQUE_USER_ID";
    static constexpr const char* PUBLIC_SAVE_KEY = "CloudSaveId";

    // Finds both, also where earlier versions of the game kept them, or makes the first. Once a run; every call is told.
    static void LoadData(const std::function<void()>& loadComplete = {});

    // Empty until they are loaded. The first never leaves the device but for the accounts service and the data server.
    static const std::string& PrivateId();
    static const std::string& PublicId();
    // Whether the first was made in this run.
    static bool NewPrivateId();
    static void SavePublicId(const std::string& value);
};
}
