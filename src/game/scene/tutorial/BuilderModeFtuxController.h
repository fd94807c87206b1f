#pragma once

#include "game/catalogue/GameEnums.h"

#include "engine/Engine.h"

namespace game
{
// Leads the child through the first steps.
class BuilderModeFtuxController : public Component
{
    ENGINE_CLASS(BuilderModeFtuxController, Component)

public:
    // Whether a step is going on, and which.
    bool FtuxActivated() const { return m_CurrentFtuxType != eBuilderModeFTUXType::NONE; }
    eBuilderModeFTUXType CurrentFtuxType() const { return m_CurrentFtuxType; }

protected:
    eBuilderModeFTUXType m_CurrentFtuxType = eBuilderModeFTUXType::NONE;
};
}
