#pragma once

#include "engine/Engine.h"

namespace game
{
class GridObject;

// Brings a piece to life when it comes onto the board: smoke, bubbles, eruptions. A ghost has none of it.
class FXHandlerComponent : public Component
{
    ENGINE_CLASS(FXHandlerComponent, Component)

public:
    virtual void Play() {}
    virtual void Stop() {}

protected:
    void OnStart() override;
    // In the menu a layout is hidden while the child looks at others, and whatever played has stopped then.
    void OnEnable() override;

    Ref<GridObject> m_AssociatedGridObject;

private:
    Routine PlayWhenReal();
};
}
