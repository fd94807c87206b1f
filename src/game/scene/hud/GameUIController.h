#pragma once

#include "core/notifications/SubjectObserver.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class BasicTrain;
class ColorRampBlendHandler;
class GearPanel;
class GridObject;
class NavigationHandler;
class ReturnPanel;
class TrayController;
class TrayTabsController;

// The controls of the game's screen, and what the child does in it: build, drive, look.
class GameUIController : public SubjectObserver
{
    ENGINE_CLASS(GameUIController, SubjectObserver)

public:
    // With the new mode.
    Event<eGameMode> m_OnModeSwitch;
    Event<> m_OnInitializationDone;

    // The way in is over. With the tray that comes first; NONE is that of the tracks.
    virtual void Initialize(eGridObjectType displayedId, bool hideTrayOnStart);
    virtual void GotoBuildMode() { SwitchTo(eGameMode::BUILD_MODE); }
    virtual void GoToShowCaseMode() { SwitchTo(eGameMode::SHOW_CASE_MODE); }
    // To the main menu, with what it is given.
    virtual void StartTransitionToMainMenu(const Parameters& parameters);
    virtual void HideAllPanels() {}
    // Without what the tutorial doesn't need.
    virtual void SetFtuxUI() {}
    // What was won appears in its tray. The object is what the child sees of it; it can be none.
    virtual void PopPayoffItem([[maybe_unused]] const std::string& item, [[maybe_unused]] Ref<SceneObject> payoffObject) {}
    virtual void TriggerGarbageBinRefresh() {}

    eGameMode GameMode() const { return m_GameMode; }
    // Without telling anybody.
    void SetGameMode(eGameMode mode) { m_GameMode = mode; }
    // Between the board and an engine.
    bool IsCameraTransitioning() const { return m_IsCameraTransitioning; }
    void SetCameraTransitioning(bool isTransitioning) { m_IsCameraTransitioning = isTransitioning; }
    // The engine that the child drives; NONE while it builds.
    eEngineId CurrentNavigationModeEngineId() const { return m_SelectedTrainId; }

    Ref<game::NavigationHandler> GetNavigationHandler() const { return m_NavigationHandler; }
    Ref<game::GearPanel> GetGearPanel() const { return m_GearPanel; }
    Ref<game::TrayController> GetTrayController() const { return m_TrayController; }
    Ref<game::TrayTabsController> GetTrayTabsController() const { return m_TrayTabsController; }
    Ref<game::ReturnPanel> GetReturnPanel() const { return m_ReturnPanel; }
    // Those that wear the colours of the world.
    const std::vector<Ref<ColorRampBlendHandler>>& ColorThemedUIElements() const { return m_ColorThemedUIElements; }

    // Carried pieces tell where their finger is, so that the bin knows what hovers over it.
    virtual void OnGridObjectHovered(Vector2, Ref<GridObject>) {}
    virtual void OnGridObjectTouchEnded(Vector2, Ref<GridObject>) {}
    virtual bool IsGridObjectOnGarbageBin(Ref<GridObject>) const { return false; }

    // Makes room for a gear that flies into the panel, and gives the room back.
    virtual void TriggerPayoffUI(bool) {}
    virtual void OnTrainCrash(Ref<BasicTrain>) {}

protected:
    void SwitchTo(eGameMode mode);

    Ref<game::NavigationHandler> m_NavigationHandler;
    Ref<game::GearPanel> m_GearPanel;
    Ref<game::TrayController> m_TrayController;
    Ref<game::TrayTabsController> m_TrayTabsController;
    Ref<game::ReturnPanel> m_ReturnPanel;
    std::vector<Ref<ColorRampBlendHandler>> m_ColorThemedUIElements;
    eGameMode m_GameMode = eGameMode::BUILD_MODE;
    eEngineId m_SelectedTrainId = eEngineId::NONE;
    bool m_IsCameraTransitioning = false;
};
}
