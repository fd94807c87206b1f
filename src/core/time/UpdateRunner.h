#pragma once

#include "engine/Engine.h"

namespace game
{
// Gives code outside components a part in every frame: two events, and a component to start routines on. It is there from
// launch to the end.
class UpdateRunner : public Component
{
    ENGINE_CLASS(UpdateRunner, Component)

public:
    static constexpr const char* SCENEOBJECT_NAME = "Update Runner";

    static Ref<UpdateRunner> Instance();
    static void CreateInstance();

    // Once a frame, and once more after all others. A handler that fails is logged and ends nobody else's turn.
    static Event<>& UpdateCallback();
    static Event<>& LateUpdateCallback();

protected:
    void OnFrame() override;
    void OnLateFrame() override;
};
}
