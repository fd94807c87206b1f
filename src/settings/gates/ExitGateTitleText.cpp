/*
 * Fills the four texts of the title, putting the app's name into the first.
 */
#include "settings/gates/ExitGateTitleText.h"

namespace game
{
ENGINE_FIELDS(ExitGateTitleText, m_FirstPartText, m_AppName, m_MiddlePart, m_EndPart)

void ExitGateTitleText::SetText(std::string firstPart, const std::string& appName, const std::string& middlePart,
                                const std::string& endPart)
{
    constexpr std::string_view PLACE = "[APP_NAME]";
    // The search goes on behind the inserted name, so a name containing the mark cannot loop
    // forever. "Get [APP_NAME]!" with "Zoo" resumes at 7.
    for (std::size_t at = 0; (at = firstPart.find(PLACE, at)) != firstPart.npos; at += appName.size())
        firstPart.replace(at, PLACE.size(), appName);
    m_FirstPartText->SetValue(firstPart);
    m_AppName->SetValue(appName);
    m_MiddlePart->SetValue(middlePart);
    m_EndPart->SetValue(endPart);
}
}
