#pragma once

#include "audio/AudioListeners.h"
#include "core/time/PausableComponent.h"
#include "core/time/Timer.h"
#include "game/catalogue/GameEnums.h"
#include "ui/flow/View.h"
#include "ui/widgets/layout/WhiteScreen.h"

namespace game
{
class BuilderMode;
class BuilderModeFtuxController;
class GameSceneIntroBehaviour;
class GameUIController;
class GridPainter;

// The screen on which the child builds and drives. It brings the layout into the scene, and sees to it that nothing of it is lost.
class BuilderView : public View, public IPausable
{
    ENGINE_CLASS(BuilderView, View)

public:
    // Whether it is the uppermost screen.
    static bool IsOpen();

    // Brings the current layout in; without one, that of the last time.
    void Initialize();
    void CloseView(const Parameters& parameters) override;
    void LoseFocus(const Parameters& parameters) override;

    void OnModeSwitch(eGameMode gameMode);
    void OnIntroEnded();
    // What was won comes to its tray. The object is what the child sees of it; it can be none.
    void OnComingBackFromCollectionScene(Ref<SceneObject> payoffObject);
    void OnFtuxCompleted();

    bool IsComingFromMainMenu() const;

    // Things that are dragged are let go.
    void OnPause() override;
    void OnResume() override;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnAppPause(bool isPaused) override;
    void OnAppQuit() override;

    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnFocusGain() override;
    void OnFocusLost() override;

private:
    static constexpr float WHITE_SCREEN_FADE_SECONDS = 2;

    std::string From() const;
    bool IsComingFromCollection() const;
    Ref<BuilderMode> MakeBuilderMode() const;
    void Anchor(Ref<BuilderMode> builderMode) const;
    void StartIntro();
    void StartBlueprintMode();
    void StartTutorial();
    void PlayWelcome() const;
    void StartTrainSounds();
    void TellTelemetry() const;
    void SaveLayout() const;
    Routine PostFtuxSequence();
    void RemoveAllWagons() const;

    Ref<GameUIController> m_GameUIController;
    Ref<BuilderModeFtuxController> m_FtuxController;
    Ref<GridPainter> m_GridPainter;
    Ref<GameSceneIntroBehaviour> m_IntroBehaviour;
    // Covers the whole screen while it fades.
    Ref<WhiteScreen> m_WhiteScreen;
    // Where the layout stands, by the shape of the screen. The parent of both is the middle of the world.
    Ref<SceneObject> m_IPadBuilderModeAnchor, m_IPhoneBuilderModeAnchor;

    Ref<BuilderMode> m_BuilderMode;
    std::shared_ptr<PausableComponent> m_PausableComponent;
    // The noise of the trains varies from time to time.
    Timer m_TrainNavigationSFXTimer;
    // While another screen lies above this one.
    eAudioListenerType m_PreviousEars = eAudioListenerType::NONE;
};
}
