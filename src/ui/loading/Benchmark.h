#pragma once

#include "ui/flow/View.h"

namespace engine
{
class Camera;
class Material;
}

namespace game
{
// The screen that finds out how finely the device can draw: it draws as often as it can for a second, then leads on. A device
// that has done well is not asked again.
class Benchmark : public View
{
    ENGINE_CLASS(Benchmark, View)

public:
    // How finely the game draws. The player's preferences keep it as a number.
    enum class eBenchmarkQuality
    {
        LOW,
        MID,
        HIGH,
    };

    // Pictures a second from which on a device draws well, or beautifully.
    static constexpr int LOW_END_BENCHMARK = 2000, MID_END_BENCHMARK = 2700;
    static constexpr const char* ANDROID_QUALITY_KEY = "ANDROID_QUALITY";

    // Of so many pictures in so many seconds.
    static eBenchmarkQuality GetBenchmarkResult(int pictures, double seconds = 1);
    // Draws as finely as the device can. One that isn't known yet, or has seemed weak so far, is measured meanwhile, once a run.
    static void UseKnownQuality();

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    int CountPictures();
    Routine WaitAndStart();

    Held<Material> m_Material;
    Ref<Camera> m_Camera;

    Ref<SceneObject> m_Quad;
    bool m_IsMeasuring = false;
};

// Measures the same behind the first screens, where nobody sees it: a little in each frame. What comes out counts for the classes
// that ask from then on, and for the pictures of the next start.
class UnseenBenchmark : public Component
{
    ENGINE_CLASS(UnseenBenchmark, Component)

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<Camera> m_Camera;
    // The first picture may have to wait for its shader, and doesn't count.
    int m_Count = -1;
    double m_Seconds = 0;
};
}
