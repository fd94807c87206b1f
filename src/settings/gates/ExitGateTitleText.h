#pragma once

#include "ui/toolkit/PUIText.h"

namespace game
{
// What is to be tapped for which app, in four lines.
class ExitGateTitleText : public Component
{
    ENGINE_CLASS(ExitGateTitleText, Component)

public:
    // The first may name the app as "[APP_NAME]".
    void SetText(std::string firstPart, const std::string& appName, const std::string& middlePart, const std::string& endPart);

private:
    Ref<PUIText> m_FirstPartText, m_AppName, m_MiddlePart, m_EndPart;
};
}
