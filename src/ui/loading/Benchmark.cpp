/*
 * Measures how many pictures a second the device draws, stores the result as a quality and sets
 * the Painter level that goes with it. The Benchmark screen draws for a full second within one
 * frame and then goes on to the splash screen. UseKnownQuality can create an UnseenBenchmark
 * instead, which spreads the work over many frames. Both store under ANDROID_QUALITY_KEY and share
 * s_IsDone, which limits measuring to once a run. A stored 0 counts as unknown, so a weak device
 * is measured again in a later run.
 */
#include "ui/loading/Benchmark.h"

#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"
#include "persistence/saving/UserPreferences.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(Benchmark, m_Material, m_Camera)
ENGINE_FIELDS(UnseenBenchmark)

namespace
{
constexpr std::chrono::seconds DURATION(1);
constexpr const char* LEVELS[] = {"Simple", "Good", "Beautiful"};

// Once in a run is enough, whatever came out.
PerRun<bool> s_IsDone;

int KnownResult() { return UserPreferences::Load(Benchmark::ANDROID_QUALITY_KEY, 0); }

void UseQuality(int result)
{
    const auto& names = Painter::QualityNames();
    // Levels are looked up by name, so their order in the Painter's list doesn't matter. Result 1
    // selects "Good"; results outside 0 to 2 are clamped first.
    Painter::SetQuality(int(std::ranges::find(names, LEVELS[std::clamp(result, 0, 2)]) - names.begin()));
}

Ref<SceneObject> MakeQuad(Held<Material> material)
{
    const Ref<SceneObject> quad = World::Current().Create("Quad");
    const Ref<MeshRenderer> renderer = quad->AddComponent<MeshRenderer>();
    renderer->SetSharedMesh(Mesh::MakeQuad());
    renderer->SetSharedMaterial(material);
    return quad;
}
}

Benchmark::eBenchmarkQuality Benchmark::GetBenchmarkResult(int pictures, double seconds)
{
    using enum eBenchmarkQuality;
    // 500 pictures in 0.25 seconds score 2000, which is already MID, as each limit belongs to the
    // higher class.
    const double score = pictures / seconds;
    return score < LOW_END_BENCHMARK ? LOW : score < MID_END_BENCHMARK ? MID : HIGH;
}

void Benchmark::OnStart()
{
    Super::OnStart();
    m_Quad = MakeQuad(m_Material);
    m_IsMeasuring = !*s_IsDone && KnownResult() == 0;
    if (!m_IsMeasuring)
        Start(WaitAndStart());
}

void Benchmark::OnFrame()
{
    // The exchange clears the flag, so only the first frame measures.
    if (!std::exchange(m_IsMeasuring, false))
        return;
    *s_IsDone = true;
    UserPreferences::Save(ANDROID_QUALITY_KEY, int(GetBenchmarkResult(CountPictures())));
    Start(WaitAndStart());
}

int Benchmark::CountPictures()
{
    int count = 0;
    m_Camera->SetEnabled(true);
    // It may have to wait for its shader.
    m_Camera->Render();
    // The clock starts after the first picture, which isn't counted.
    for (const Ticks end = Stopwatch() + DURATION; Stopwatch() < end; ++count)
        m_Camera->Render();
    m_Camera->SetEnabled(false);
    return count;
}

Routine Benchmark::WaitAndStart()
{
    Destroy(m_Quad);
    // The action is triggered only when the flow has finished what it is doing.
    while (FlowManager::Instance()->IsBusy())
        co_yield NextFrame();
    UseQuality(KnownResult());
    FlowManager::Instance()->TriggerAction("GO_TO_SPLASH");
}

void Benchmark::OnDestroy()
{
    Super::OnDestroy();
    if (m_Camera)
        m_Camera->SetEnabled(false);
}

void Benchmark::UseKnownQuality()
{
    // The default of -1 tells "nothing stored" from a stored LOW, which is 0. LOW is used here and
    // still measured again below.
    if (const int known = UserPreferences::Load(ANDROID_QUALITY_KEY, -1); known >= 0)
        UseQuality(known);
    // Runs that nobody watches have no pictures to spare.
    const bool canMeasure = GraphicsCard::IsThere() && Screen::HasPictureInEachFrame();
    // The exchange stands last, so s_IsDone is set only if a measurement really begins.
    if (KnownResult() == 0 && canMeasure && !std::exchange(*s_IsDone, true))
        World::Current().Create("UnseenBenchmark")->AddComponent<UnseenBenchmark>();
}

void UnseenBenchmark::OnCreate()
{
    Owner()->KeepAcrossScenes();
    // Far below everything that other cameras see.
    Owner()->SetPosition({0, -1e5f, 0});
    m_Camera = World::Current().Create("Camera", Owner())->AddComponent<Camera>();
    m_Camera->Owner()->SetLocalPosition({0, 0, -1});
    m_Camera->SetEnabled(false);
    m_Camera->SetTarget(Texture::MakeTarget(Screen::Picture()->Width(), Screen::Picture()->Height()));
    const Ref<SceneObject> quad = MakeQuad(Load<Material>("Materials/Toys/Plain"));
    quad->AttachKeepingLocal(Owner());
    quad->Get<MeshRenderer>()->SetCastsShadow(false);
}

void UnseenBenchmark::OnFrame()
{
    constexpr std::chrono::milliseconds SHARE_OF_A_FRAME(4);
    constexpr double SECONDS = 0.25;
    if (m_Count < 0)
    {
        m_Camera->Render();
        m_Count = 0;
        return;
    }
    const Ticks begin = Stopwatch();
    // Draws at least one picture a frame, even if that takes longer than the share. The time
    // really spent is added up, so overruns don't distort the score. At 4 ms a frame, 0.25 seconds
    // are reached after 63 frames.
    do
    {
        m_Camera->Render();
        ++m_Count;
    } while (Stopwatch() < begin + SHARE_OF_A_FRAME);
    m_Seconds += std::chrono::duration<double>(Stopwatch() - begin).count();
    if (m_Seconds < SECONDS)
        return;
    UserPreferences::Save(Benchmark::ANDROID_QUALITY_KEY, int(Benchmark::GetBenchmarkResult(m_Count, m_Seconds)));
    Destroy(Owner());
}
}
