#include "platform/Permissions.h"

#include "engine/base/Enum.h"
#include "engine/device/DeviceCalls.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
constexpr std::string_view PERMISSIONS = "com.Permissions.Permissions";

std::string SaveKey(Permissions::eMediaType mediaType) { return std::string(NameOf(mediaType)) + "_PEMBO_PERMISSION_STATUS"; }
}

Permissions::eStatusType Permissions::GetDeviceStatus(eMediaType mediaType)
{
    return DeviceCalls::Ask<bool>(PERMISSIONS, "CheckPermission", {int(mediaType)}) ? eStatusType::GRANTED : eStatusType::UNKNOWN;
}

void Permissions::RequestPermission(eMediaType mediaType, const std::string& callbackSceneObjectName,
                                    const std::string& callbackFunctionName)
{
    DeviceCalls::Call(PERMISSIONS, "RequestPermission", {int(mediaType), callbackSceneObjectName, callbackFunctionName});
}

bool Permissions::AreRequiredPermissionsGranted() { return DeviceCalls::Ask<bool>(PERMISSIONS, "AreRequiredPermissionsGranted"); }

Permissions::eStatusType Permissions::GetPemboStatus(eMediaType mediaType)
{
    return eStatusType(SaveManager::Instance()->Load(SaveKey(mediaType), int(eStatusType::UNKNOWN)));
}

void Permissions::SetPemboStatus(eMediaType mediaType, eStatusType statusType)
{
    SaveManager::Instance()->Save(SaveKey(mediaType), int(statusType));
}
}
