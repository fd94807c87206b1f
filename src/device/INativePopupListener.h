#pragma once

#include <string>

namespace game
{
// A component that hears how a pop-up of the device was answered. It lists both functions in its ENGINE_FIELDS, since the device
// calls them by their names. They get the number of the button: 0 for the one that cancels, the others from 1 on.
class INativePopupListener
{
public:
    virtual ~INativePopupListener() = default;
    virtual void OnNativePopupCancel(const std::string& buttonIndex) = 0;
    virtual void OnNativePopupOtherButton(const std::string& buttonIndex) = 0;
};
}
