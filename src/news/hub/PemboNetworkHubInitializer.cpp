/*
 * Registers the hub among the advertisement services and checks the place of its layer. Success is
 * reported right after that, while IsModuleInitialized asks the wrapper instead.
 */
#include "news/hub/PemboNetworkHubInitializer.h"

#include "engine/scene/Layers.h"
#include "news/hub/PemboNetworkHubWrapper.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubInitializer)

// Templates and cameras count on the layer's place.
void PemboNetworkHubInitializer::InitializeModule()
{
    constexpr const char* HUB_LAYER_NAME = "PemboNetworkHub";
    constexpr int HUB_LAYER = 31;
    PemboNetworkHubWrapper::Load();
    // A misplaced layer is logged and no more; OnSuccess follows all the same.
    if (FindLayer(HUB_LAYER_NAME) != HUB_LAYER)
        LogError("\"" + std::string(HUB_LAYER_NAME) +
                 "\" can't be found at the correct position in your list of layers. Please add it at position 31.");
    OnSuccess();
}

bool PemboNetworkHubInitializer::IsModuleInitialized() const { return AdWrapper::IsInitialized<PemboNetworkHubWrapper>(); }
}
