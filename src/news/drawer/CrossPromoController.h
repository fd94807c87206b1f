#pragma once

#include "news/drawer/CrossPromoConfiguration.h"
#include "persistence/time/DurationTracker.h"

namespace game
{
class CrossPromoItem;
class CrossPromoUI;
class ScrollItemController;

// Decides when the drawer is open, closed or away, fills it with games, and lets their row run by when nobody touches it.
class CrossPromoController : public Component
{
    ENGINE_CLASS(CrossPromoController, Component)

public:
    static constexpr const char* DEPEMBO_KEY = "CrossPromoDrawer";

    // Closed, the key that opens it may stay; at once, it doesn't slide.
    enum class eState
    {
        HIDE_WITH_TRAY_BUTTON,
        HIDE_IMMEDIATE_WITH_TRAY_BUTTON,
        HIDE_WITHOUT_TRAY_BUTTON,
        HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON,
        SHOW,
    };
    // Spelled as they are told.
    enum class eTelemetryOpenReason
    {
        automatic,
        player,
        startOpen,
    };
    enum class eTelemetryCloseReason
    {
        automatic,
        player,
    };

    // With its tray: from then on it fetches pictures.
    void Init(Ref<CrossPromoUI> tray);
    // For a screen, which disables it when it goes.
    void Enable(const std::string& location, Ref<CrossPromoConfiguration> configuration);
    void Disable();

    bool IsActive() const { return m_IsActive; }
    // The last one too; while none is enabled there are no rules of one.
    const std::string& CurrentLocationName() const { return m_CurrentLocationName; }
    CrossPromoLocation* CurrentLocation() const;
    eState CurrentState() const { return m_State; }
    void ChangeState(eState state, bool force = false);
    // Whether it is worth showing.
    bool TrayHasContent() const;

    void StopScrolling();

    // It hides: with the codes of the games that were tapped in it.
    Event<std::vector<std::string>> OnCrossPromoControllerCloseAction;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    // The owner wants none on this screen before some more starts or rounds.
    bool IsHiddenHere() const;
    void StartAtLocation(CrossPromoLocation& location);
    void Open(eTelemetryOpenReason reason);
    void ReportClosing(eTelemetryCloseReason reason) const;
    void Hide(bool hideImmediately, bool hideTrayButton);
    void Show();

    void DownloadTextures();
    void OnDownloadComplete();
    bool FillItem(CrossPromoAppData& app);
    Ref<CrossPromoItem> AddItem(const std::string& app);
    Ref<CrossPromoItem> FindItem(std::string_view app) const;
    void UpdateScrollData(const std::vector<std::string>& displayed);
    int CountActiveItems() const;
    void OnContentChanged(bool hadContent);
    void ResetRow();

    void OnTrayButtonFired();
    void OnHideButtonFired();
    void OnIconItemFired(std::string app);
    void OnVisible(bool isInstant);
    void OnInvisible(bool isInstant);
    void OnTrayScaleChange(float scale);
    void OnInternetReachabilityChanged(bool isReachable);

    void UpdateAutoScroll();
    void UpdateAutoOpen();
    Routine AccelerateScrolling(float velocity, float seconds);

    static constexpr float SCROLL_TIMEOUT = 3, SCROLL_ACCELERATION_TIME = 2;

    Ref<ScrollItemController> m_ScrollItemController;
    // Units in a second.
    float m_ScrollSpeed = 50;
    // Takes the touches that scroll the row.
    Ref<SceneObject> m_ScrollTouchController;

    Ref<CrossPromoUI> m_CrossPromoUI;
    // Seconds without scrolling, and those that it has been closed.
    float m_ScrollTimer = SCROLL_TIMEOUT, m_AutoOpenTimer = 0;
    StartedRoutine m_Routine;
    eState m_State = eState::HIDE_WITHOUT_TRAY_BUTTON;
    bool m_PauseScrolling = true, m_PauseAutoOpen = true;
    bool m_IsActive = false;
    std::string m_CurrentLocationName;

    // In the order in which they were made.
    std::vector<Ref<CrossPromoItem>> m_CrossPromoItems;
    bool m_TrayHasContent = false;
    // The row is laid out anew as soon as it is seen.
    bool m_ResetScrollControllerUponVisible = false;
    float m_InitialScrollItemPadding = 0;

    eTelemetryOpenReason m_CurrentOpenReason = eTelemetryOpenReason::automatic;
    DurationTracker m_TimeOpen{true};
    std::vector<std::string> m_CurrentAppNamesTapped;
};
}
