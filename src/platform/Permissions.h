#pragma once

#include "engine/base/Bounds.h"

#include <string>

namespace game
{
// What the user allows the game to do.
class Permissions
{
public:
    // The device counts them like this.
    enum class eMediaType
    {
        CAMERA,
        MIC,
        CONTACTS,
        LOCATION,
        PHONE,
        SENSORS,
        SMS,
        STORAGE,
        PHOTO,
    };
    // The device answers a request with one of these names.
    enum class eStatusType
    {
        // The device asks nobody.
        UNRESTRICTED = -1,
        // Also after a refusal: it can be asked for again.
        UNKNOWN,
        GRANTED,
        DENIED,
        RESTRICTED,
    };

    static eStatusType GetDeviceStatus(eMediaType mediaType);
    // Asks the user. The answer comes later, to this function of the object of this name.
    static void RequestPermission(eMediaType mediaType, const std::string& callbackSceneObjectName,
                                  const std::string& callbackFunctionName);
    // Without them the game can't begin.
    static bool AreRequiredPermissionsGranted();
    static void GoToPrivacySettings() {}

    // The game's own record, beside the device's.
    static eStatusType GetPemboStatus(eMediaType mediaType);
    static void SetPemboStatus(eMediaType mediaType, eStatusType statusType);

    // Where the device's question appears on the screen, and its OK button, as the canvas camera sees them.
    static engine::Bounds NativePopupBounds() { return engine::Bounds::Around({0.55f, 0.2f, 0}, {269.99f, 126.3f, 1}); }
    static engine::Bounds NativeOkButtonBounds() { return engine::Bounds::Around({68.2f, -40.4f, 0}, {135.4f, 44.6f, 1}); }
};
}
