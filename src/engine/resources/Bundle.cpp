/*
 * Opens containers of resources as bundles, and holds each in a list until it is closed.
 */
#include "engine/resources/Bundle.h"

#include "engine/scene/World.h"

namespace engine
{
ENGINE_FIELDS(Bundle)

namespace
{
PerRun<std::vector<Held<Bundle>>> s_Open;
}

Ref<Bundle> Bundle::Open(const std::filesystem::path& container)
{
    const Held<Bundle> bundle = MakeAsset<Bundle>(container.stem().string());
    if (!Guarded(nullptr, "bundle", [&] { bundle->m_Resources.Add(container); }))
        return {};
    s_Open->push_back(bundle);
    return bundle;
}

std::vector<Ref<Bundle>> Bundle::All() { return {s_Open->begin(), s_Open->end()}; }

void Bundle::Close()
{
    DestroyNow(this);
    // Destroying comes first: the bundle's entry then counts as empty and is found here. This may
    // free the bundle, so nothing may use it afterwards.
    std::erase_if(*s_Open, [](const Held<Bundle>& bundle) { return !bundle; });
}
}
