#pragma once

#include <functional>
#include <string>

namespace game
{
// Hears of every value that is saved, and keeps a copy of those that belong to the user's account. Registered in CoreServices.
class ICloudSaving
{
public:
    virtual ~ICloudSaving() = default;

    virtual void Save(const std::string& key, int value, bool isEncrypted) = 0;
    virtual void Save(const std::string& key, float value, bool isEncrypted) = 0;
    virtual void Save(const std::string& key, const std::string& value, bool isEncrypted) = 0;
    // Told whether the service knows the user, now or later.
    virtual void ValidateUser(std::function<void(bool isValid)> onComplete) = 0;
};
}
