#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
// Tells those who are no components when the app goes to the background, and when it is back.
class ComponentHelper : public SingletonComponent<ComponentHelper>
{
    ENGINE_CLASS(ComponentHelper, SingletonComponent<ComponentHelper>)

public:
    static void Init() { PrewarmInstance(); }
    static Event<bool>& OnApplicationPaused();

protected:
    void OnAppPause(bool isPaused) override { OnApplicationPaused().Raise(isPaused); }
};
}
