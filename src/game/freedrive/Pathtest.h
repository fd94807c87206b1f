#pragma once

#include "engine/Engine.h"

namespace game
{
// Sends something round and round along a curve through given places, such as a plane over the landscape.
class Pathtest : public Component
{
    ENGINE_CLASS(Pathtest, Component)

protected:
    void OnStart() override;

private:
    std::vector<Ref<SceneObject>> m_PathPoints;
    Ref<SceneObject> m_Driver;
};
}
