#pragma once

#include "engine/Engine.h"

namespace game
{
// Base of components that hear from the device and answer on the game's screens. The device finds them by the name of their class.
class NativeListener : public Component
{
    ENGINE_CLASS(NativeListener, Component)

public:
    // On an object of its own, which goes with the scene.
    template <class T>
    static void RegisterListener()
    {
        World::Current().Create(std::string(T::StaticClass().m_Name))->template AddComponent<T>();
    }

protected:
    // Both are keys of texts. The button closes it.
    static void BuildDialogBox(const std::string& confirmationButtonText, const std::string& message);
    static void TriggerFlowAction(const std::string& action, const Parameters& parameters = {});
};
}
