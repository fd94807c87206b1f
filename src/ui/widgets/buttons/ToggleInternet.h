#pragma once

#include "engine/Engine.h"

namespace game
{
// Its object is there only while the internet is.
class ToggleInternet : public Component
{
    ENGINE_CLASS(ToggleInternet, Component)

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnInternetStatusChanged(bool isReachable) { Owner()->SetActive(isReachable); }
};
}
