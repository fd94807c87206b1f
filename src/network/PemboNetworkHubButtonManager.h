#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
// The button that leads to the maker's other games.
class PemboNetworkHubButtonManager : public SingletonComponent<PemboNetworkHubButtonManager>
{
    ENGINE_CLASS(PemboNetworkHubButtonManager, SingletonComponent<PemboNetworkHubButtonManager>)

public:
    void ShowHubButton([[maybe_unused]] std::string_view location, [[maybe_unused]] Ref<SceneObject> parent) {}
    void RemovePemboNetworkHubButton([[maybe_unused]] bool clearCache) {}

    Event<> OnPemboNetworkHubButtonTapped, OnPemboNetworkHubButtonFinished;
};
}
