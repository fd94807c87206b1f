#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
// The key that leads back: from an engine to the board, and from there to the main menu.
class ReturnPanel : public SubjectObserver
{
    ENGINE_CLASS(ReturnPanel, SubjectObserver)

public:
    // The device's own key does the same.
    virtual void BackButtonPressed() {}
};
}
