/*
 * Hands a letter to the device's sharing code in a single call and keeps nothing of it.
 */
#include "platform/EmailManager.h"

#include "engine/device/DeviceCalls.h"

namespace game
{
void EmailManager::SendEmail(const std::string& receivers, const std::string& subject, const std::string& body, bool hasAttachment,
                             const std::string& attachmentPath, const std::string& attachmentName, const std::string& attachmentMimeType,
                             bool isHtml)
{
    // The values go over by position, so their order and types have to match what the device's
    // method takes.
    engine::DeviceCalls::Call("com.pembo.sharing.SharingManager", "SendEmail",
                              {receivers, subject, body, hasAttachment, attachmentPath, attachmentName, attachmentMimeType, isHtml});
}
}
