#pragma once

#include "core/time/Timer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"
#include "ui/flow/View.h"
#include "ui/widgets/layout/WhiteScreen.h"

namespace engine
{
class TrailRenderer;
}

namespace game
{
class BuilderMode;
class GridObject;
class GridObjectVehicle;
class LocalizedAppTitle;
class NavigationCamera;
class TrainController;
class UIButton;
class UIButtonPanel;
struct IntroTheme;

// The opening: an engine flies in and drives off, while a little world drops into place around it; then the title shines. After
// the first time, a tap ends it.
//
// IntroBuilderShowCaseView.cpp has the world and the way through the screen, IntroBuilderShowCaseView.Ride.cpp the engine, the camera and
// the title.
class IntroBuilderShowCaseView : public View
{
    ENGINE_CLASS(IntroBuilderShowCaseView, View)

public:
    static constexpr const char* SKIP_SAVE_KEY = "SkipIntroPossible";

    void OnViewLoaded(const Parameters& parameters) override;
    void CloseView(const Parameters& parameters) override;
    // Fades to white, and goes on from there.
    void SkipIntro();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnViewOpened() override;
    void OnViewClosed() override;

private:
    // How pieces drop into place: one after the other over so many seconds, each in so many.
    struct sFall
    {
        float m_Spread, m_Seconds, m_Overshoot;
        float m_Period = 0;
    };

    // The world

    void Initialize();
    void BuildWorld();
    void SortGridObjects();
    void HideAllGridObjects();
    void TakeShadows();
    void GiveShadow(Ref<GridObject> piece);
    Routine StartSequence();
    Routine ShowNeverChangingGridObjects();
    Routine ShowThemeBasedMapGridObjects();
    void Drop(const std::vector<Ref<GridObject>>& pieces, const sFall& fall);
    void PlayDropSound(Vector3 position);
    void StartSplashTimer();
    void OnSplashTimerDone();
    void StopEverything();

    // The engine

    void SpawnTrain();
    void DoTrainFlyIntro();
    void OnTrainFlyUpdate();
    Routine PlayDrivingAnimation();
    Routine StartFollowTrain();
    void OnTrainAtTrackAnchor();
    Routine WaitToGetToTunnel();
    void AccelerateTrain();
    Ref<TrainController> Trains() const;

    // The title and the way on

    void QuitThirdPersonMode();
    Routine ShowTitleLogo();
    Routine WaitWhileShowingTitle();
    bool IsIntroVoiceSpeaking() const;
    void OnSkyboxShown();
    void FadeInWhiteScreen();
    void OnWhiteScreenFadeIn();
    static bool AreAllBlueprintsPicturesTaken();

    Ref<WhiteScreen> m_WhiteRenderer;
    std::vector<Ref<ParticleSystem>> m_SplashParticles;
    Ref<NavigationCamera> m_NavigationCamera;
    // The way on which the engine flies in: it begins at the first and lands on the track at the last.
    std::vector<Ref<SceneObject>> m_IntroPathAnchors;
    Ref<SceneObject> m_TitleAnchor, m_TitlePresentationAnchor;
    // Comes when a tap would skip the opening.
    Ref<UIButtonPanel> m_SkipButtonPanel;
    // On it, and all over the screen.
    Ref<UIButton> m_SkipButton, m_SkipButtonEnabler;
    Ref<ParticleSystem> m_TrainSparkles, m_TrainSnapToGridParticles;
    Ref<TrailRenderer> m_TrailRendererLeft, m_TrailRendererRight;

    const IntroTheme* m_ChosenTheme = nullptr;
    Ref<BuilderMode> m_BuilderMode;
    Ref<LocalizedAppTitle> m_LocalizedAppTitle;
    Ref<GridObjectVehicle> m_GridObjectVehicle;
    float m_TrainSpeed = 2;

    // Pieces that all worlds share come first, those of this one later; each time tiles before toys.
    std::vector<Ref<GridObject>> m_NeverChangingGridObjects, m_NeverChangingFreeGridObjects, m_ThemeBasedGridObjects,
        m_ThemeBasedFreeGridObjects;
    // What has no shadow while its piece waits.
    std::multimap<Ref<GridObject>, Ref<Renderer>> m_Shadowless;

    Timer m_SplashTimer, m_QuitThirdPersonViewTimer;
    std::size_t m_SplashCount = 0;
    double m_LastDropSound = 0;
    Tween m_AccelerationTweener;
    bool m_IsWhiteScreenFadingIn = false;

    // What is said meanwhile: how long it takes, and how much of that is over.
    std::string m_CurrentIntroVoName;
    float m_IntroVoDuration = 0, m_IntroVoTimeCounter = 0;
};
}
