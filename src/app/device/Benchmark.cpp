/*
 * Measures how many pictures the camera renders in a second, saves the quality level that follows,
 * applies it and moves on to the splash. OnStart decides whether to measure, OnFrame does it once,
 * and WaitAndStart finishes on either path.
 */
#include "app/device/Benchmark.h"

#include "app/flow/FlowManager.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Painter.h"
#include "game/catalogue/GenericFunctions.h"
#include "settings/UserPreferences.h"

namespace game
{
ENGINE_FIELDS(Benchmark, m_Material, m_Camera)

namespace
{
constexpr std::chrono::seconds DURATION(1);
constexpr const char* LEVELS[] = {"Simple", "Good", "Beautiful"};

// Once in a run is enough, whatever came out.
PerRun<bool> s_IsDone;

int KnownResult() { return UserPreferences::Load(Benchmark::ANDROID_QUALITY_KEY, 0); }
}

Benchmark::eBenchmarkQuality Benchmark::GetBenchmarkResult(int score)
{
    using enum eBenchmarkQuality;
    // A score equal to a limit belongs to the level above it.
    return score < LOW_END_BENCHMARK ? LOW : score < MID_END_BENCHMARK ? MID : HIGH;
}

void Benchmark::OnStart()
{
    Super::OnStart();
    m_Quad = World::Current().Create("Quad");
    const Ref<MeshRenderer> renderer = m_Quad->AddComponent<MeshRenderer>();
    renderer->SetSharedMesh(Mesh::MakeQuad());
    renderer->SetSharedMaterial(m_Material);
    // A saved 0 counts as no result.
    m_IsMeasuring = !*s_IsDone && KnownResult() == 0;
    if (!m_IsMeasuring)
        Start(WaitAndStart());
}

void Benchmark::OnFrame()
{
    if (!std::exchange(m_IsMeasuring, false))
        return;
    *s_IsDone = true;
    // Has to be saved before WaitAndStart, which reads the level back from the preferences.
    UserPreferences::Save(ANDROID_QUALITY_KEY, int(GetBenchmarkResult(CountPictures())));
    Start(WaitAndStart());
}

int Benchmark::CountPictures()
{
    int count = 0;
    m_Camera->SetEnabled(true);
    // Holds up the frame for the whole second; the last picture may end a little after it.
    for (const Ticks end = Stopwatch() + DURATION; Stopwatch() < end; ++count)
        m_Camera->Render();
    m_Camera->SetEnabled(false);
    return count;
}

Routine Benchmark::WaitAndStart()
{
    Destroy(m_Quad);
    while (FlowManager::Instance()->IsBusy())
        co_yield NextFrame();
    // Keeps the index inside LEVELS whatever was saved: 5 becomes 2, "Beautiful".
    const int result = std::clamp(KnownResult(), 0, 2);
    Painter::SetQuality(GenericFunctions::GetQualityLevelIndex(LEVELS[result]));
    FlowManager::Instance()->TriggerAction("GO_TO_SPLASH");
}

void Benchmark::OnDestroy()
{
    Super::OnDestroy();
    if (m_Camera)
        m_Camera->SetEnabled(false);
}
}
