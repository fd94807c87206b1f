#pragma once

#include <string>

namespace game
{
// Letters, which the user looks over and sends with a program of his own.
class EmailManager
{
public:
    // The receivers have commas between them. Nothing comes back.
    static void SendEmail(const std::string& receivers, const std::string& subject, const std::string& body, bool hasAttachment = false,
                          const std::string& attachmentPath = {}, const std::string& attachmentName = {},
                          const std::string& attachmentMimeType = {}, bool isHtml = false);
};
}
