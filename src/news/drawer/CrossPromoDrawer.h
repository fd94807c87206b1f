#pragma once

#include "core/singletons/SingletonComponent.h"
#include "news/drawer/CrossPromoController.h"
#include "news/drawer/CrossPromoUI.h"

namespace game
{
// The drawer with the maker's other games: `CrossPromoDrawer::Instance()->Enable("LandingPage")`. Its rules say on which screens it is
// there; each time that it is made counts as a launch.
class CrossPromoDrawer : public SingletonComponent<CrossPromoDrawer>
{
    ENGINE_CLASS(CrossPromoDrawer, SingletonComponent<CrossPromoDrawer>)

public:
    static constexpr const char* LAUNCH_COUNT_KEY = "CrossPromoLaunchCount";
    static constexpr const char* GAME_LOOPS_COUNT_KEY = "CrossPromoGameLoopsCount";

    // The data server has answered for the first time, and there is a tray. Before that a drawer stays away wherever it is asked for.
    static Event<Ref<CrossPromoConfiguration>>& ConfigurationUpdated();
    bool IsReady() const { return bool(m_CrossPromoUI); }

    // For a screen.
    void Enable(const std::string& location);
    void Disable();
    // It is too early, or parents have switched news of other games off.
    bool ShouldSkipLocation(const std::string& locationName) const;
    // Only when it is ready, like the two events of the tray.
    void SetVisible(bool visible, bool instant) { m_CrossPromoUI->SetVisible(visible, instant); }
    bool IsVisible() const { return m_CrossPromoUI->IsVisible(); }
    Event<>& TrayOpened() { return m_CrossPromoUI->TrayOpened; }
    Event<>& TrayClosed() { return m_CrossPromoUI->TrayClosed; }
    // With the games that were tapped in it.
    Event<std::vector<std::string>>& OnCrossPromoControllerCloseAction()
    {
        return m_CrossPromoController->OnCrossPromoControllerCloseAction;
    }

    // A grown-up has passed the gate: the next games on this screen open without, if the rules allow that.
    void ShouldSuppressExitGate() { m_SuppressExitGateOnSuccess = Rules().SuppressExitGate; }
    bool SuppressExitGate() const { return m_SuppressExitGateOnSuccess; }

    Ref<CrossPromoConfiguration> Configuration() const { return m_Configuration; }
    const CrossPromoRules& Rules() const { return m_Configuration->Rules(); }
    const std::string& CurrentLocationName() const { return m_CrossPromoController->CurrentLocationName(); }
    CrossPromoLocation* CurrentLocation() const { return m_CrossPromoController->CurrentLocation(); }
    bool IsActive() const { return m_CrossPromoController->IsActive(); }
    CrossPromoController::eState CurrentState() const { return m_CrossPromoController->CurrentState(); }

    // The child has built, driven and come back.
    static void GameLoopCompleted() { IncrementAndSaveCounter(GAME_LOOPS_COUNT_KEY); }
    static void IncrementAndSaveCounter(const std::string& saveKey);

protected:
    void Initialize() override;

private:
    void OnConfigurationUpdated(Ref<DynamicConfiguration> configuration);

    Held<CrossPromoConfiguration> m_Configuration;
    Ref<CrossPromoController> m_CrossPromoController;
    Ref<CrossPromoUI> m_CrossPromoUI;
    bool m_SuppressExitGateOnSuccess = false;
};
}
