/*
 * Opens the packaged resources on first use and loads requested ones a few at a time.
 * LoadInBackground queues a request and posts LoadSome if the queue was empty; LoadSome works
 * until its time is up and posts itself again while requests remain.
 */
#include "engine/resources/Resources.h"

#include "engine/resources/Bundle.h"
#include "engine/resources/ResourceFolders.h"
#include "engine/scene/World.h"

#include <deque>

namespace engine
{
namespace
{
PerRun<std::optional<ResourceSet>> s_Packaged;

struct sRequest
{
    std::string m_Path;
    const sKind& m_Kind;
    Operation m_Operation;
};
PerRun<std::deque<sRequest>> s_Requests;

// A frame has 16 ms, and the game needs most of them.
constexpr Ticks LONGEST_LOADING = std::chrono::milliseconds(3);

void LoadSome()
{
    const Ticks start = Stopwatch();
    // What is loaded may ask for more, and so for another call of this, which finds nothing left to do.
    if (s_Requests->empty())
        return;
    // At least one is loaded per call, however long it takes, so the queue gets shorter even with
    // slow files.
    do
    {
        // Copied and removed first, since loading may put more requests into the queue.
        const sRequest request = s_Requests->front();
        s_Requests->pop_front();
        PackagedResources().Find(request.m_Path, request.m_Kind);
        // Also finished when nothing was found, or whoever waits would wait forever.
        Operation(request.m_Operation).Finish();
    } while (!s_Requests->empty() && Stopwatch() - start < LONGEST_LOADING);
    if (!s_Requests->empty())
        World::Current().Post(LoadSome);
}
}

ResourceSet& PackagedResources()
{
    std::optional<ResourceSet>& packaged = *s_Packaged;
    if (!packaged)
    {
        packaged.emplace();
        // Each folder is guarded by itself, so one that can't be read doesn't keep out the others.
        for (const std::filesystem::path& folder : ResourceFolders())
            Guarded(nullptr, "packaged resources", [&] { packaged->Add(folder); });
    }
    return *packaged;
}

void CloseResources()
{
    for (const Ref<Bundle>& bundle : Bundle::All())
        bundle->Close();
    if (*s_Packaged)
        (*s_Packaged)->Close();
}

void LoadInBackground(std::string path, const sKind& kind, Operation operation)
{
    if (s_Requests->empty())
        World::Current().Post(LoadSome);
    s_Requests->push_back({std::move(path), kind, std::move(operation)});
}

Operation ReleaseUnused()
{
    Operation operation;
    World::Current().Post(
        [operation]() mutable
        {
            for (const Ref<Object>& object : PackagedResources().Loaded())
                if (auto* const asset = object ? Cast<Asset>(&*object) : nullptr)
                    Guarded(asset, "OnReleaseUnused", [&] { asset->OnReleaseUnused(); });
            operation.Finish();
        });
    return operation;
}
}
