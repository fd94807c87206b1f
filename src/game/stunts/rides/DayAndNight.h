#pragma once

#include "engine/Engine.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class NightTimeSwitch;

// The light over a layout, as far as its levers have to know it. AmbienceController has the rest.
class DayAndNight : public Component
{
    ENGINE_CLASS(DayAndNight, Component)

public:
    // Softly, from day to night or back. Dropped while another change is under way.
    virtual void Switch() = 0;
    // The levers on the board. They show what it is.
    virtual void AddNightTimeSwitch(Ref<NightTimeSwitch> nightTimeSwitch) = 0;
    virtual void RemoveNightTimeSwitch(Ref<NightTimeSwitch> nightTimeSwitch) = 0;
};
}
