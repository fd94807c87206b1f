#pragma once

namespace game
{
// What the user allows the game to do.
class Permissions
{
public:
    enum class eMediaType
    {
        CAMERA,
        PHOTOS,
    };
    enum class eStatusType
    {
        // The device asks nobody.
        UNRESTRICTED = -1,
        UNKNOWN,
        GRANTED,
        DENIED,
        RESTRICTED,
    };

    static eStatusType GetDeviceStatus([[maybe_unused]] eMediaType type) { return eStatusType::UNRESTRICTED; }
};
}
