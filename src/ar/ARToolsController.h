#pragma once

#include "ar/TreasureHuntController.h"

namespace engine
{
class Camera;
}

namespace game
{
// Puts the layout on a real table.
class ARToolsController : public Component
{
    ENGINE_CLASS(ARToolsController, Component)

public:
    Ref<Camera> ARCamera() const { return {}; }
    Ref<TreasureHuntController> GetTreasureHuntController() const { return {}; }
};
}
