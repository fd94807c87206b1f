#pragma once

#include "engine/Engine.h"

namespace game
{
class BuilderTrayData;

// Brings in the tray that fits the shape of the screen.
class BuilderTrayLayoutHandler : public Component
{
    ENGINE_CLASS(BuilderTrayLayoutHandler, Component)

public:
    // Once; later calls give the same.
    Ref<BuilderTrayData> LoadBuilderTray();

protected:
    void OnDestroy() override;

private:
    Ref<BuilderTrayData> m_BuilderTrayData;
};
}
