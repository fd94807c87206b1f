#pragma once

#include "app/flow/ViewComponent.h"

namespace game
{
// Shows an advertisement when the game has just been started.
class MainMenuMarketing : public ViewComponent
{
    ENGINE_CLASS(MainMenuMarketing, ViewComponent)

public:
    void TryShowInterstitial() {}
};
}
