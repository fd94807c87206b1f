#pragma once

#include "app/flow/View.h"
#include "core/time/Timer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/tween/Tween.h"

namespace game
{
class BuilderMode;
class BuilderModeFtuxController;
class BuilderViewPauseHandler;
class GameSceneIntroBehaviour;
class GameUIController;
class GridPainter;
enum class eGameMode;

// The screen on which the child builds and drives. It brings the layout into the scene, and sees to it that nothing of it is lost.
class BuilderView : public View
{
    ENGINE_CLASS(BuilderView, View)

public:
    // Brings the current layout in; without one, that of the last time.
    void Initialize();
    void CloseView(const Parameters& parameters) override;
    void LoseFocus(const Parameters& parameters) override;

    void OnModeSwitch(eGameMode gameMode);
    void OnIntroEnded();
    // What was won comes to its tray. The object is what the child sees of it; it can be none.
    void OnComingBackFromCollectionScene(Ref<SceneObject> payoffObject);
    void OnFtuxCompleted();

    // Covers the whole screen while it fades.
    Ref<MeshRenderer> WhiteScreen() const { return m_WhiteScreen; }
    void FadeOutWhiteScreen();
    void HideInstantlyWhiteScreen();
    bool IsComingFromMainMenu() const;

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
    Ref<GameUIController> m_GameUIController;
    Ref<BuilderModeFtuxController> m_FtuxController;
    Ref<GridPainter> m_GridPainter;
    Ref<GameSceneIntroBehaviour> m_IntroBehaviour;
    Ref<MeshRenderer> m_WhiteScreen;
    // Where the layout stands, by the shape of the screen.
    Ref<SceneObject> m_IPadBuilderModeAnchor, m_IPhoneBuilderModeAnchor;

    Ref<BuilderMode> m_BuilderMode;
};
}
