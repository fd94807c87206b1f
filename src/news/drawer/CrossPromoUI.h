#pragma once

#include "core/time/Timer.h"
#include "engine/render/Renderer.h"
#include "news/drawer/CrossPromoConfiguration.h"
#include "news/drawer/ResettableRepositionToResizeCam.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"
#include "ui/widgets/text/LocalizedText.h"

namespace game
{
// The drawer as it is seen: a tray that slides in from the lower or upper edge, the keys that open and close it, and the word that says
// that this is advertising. Its controller decides when.
class CrossPromoUI : public Component
{
    ENGINE_CLASS(CrossPromoUI, Component)

public:
    using eScreenPosition = CrossPromoLocation::eScreenPosition;

    // Keys of a closed tray stay, unless they are hidden too.
    void Show();
    void Hide(bool hideImmediately, bool hideTrayButton, bool trayHasContent);
    bool IsTrayOpen() const { return m_IsTrayOpen; }
    // All of it, while something else needs the screen. The tray stays open or closed meanwhile.
    void SetVisible(bool visible, bool instant);
    bool IsVisible() const { return m_IsVisible; }

    // The edge that it hangs on.
    void SetToAnchor(eScreenPosition position);
    void UpdateTrayButton();
    void OnConfigurationUpdated(Ref<CrossPromoConfiguration> configuration);

    Event<> TrayOpened, TrayClosed;
    // Whether at once.
    Event<bool> Visible, Invisible;
    // How large it is now.
    Event<float> TrayScaleChange;
    // The key that opens and closes it, and the one that only closes it.
    Event<> TrayButtonFired, HideButtonFired;

protected:
    void OnStart() override;
    void OnFrame() override { m_TimeSpentInView.Update(); }

private:
    std::array<Ref<UIPanel>, 3> Panels() const { return {m_Panel, m_TopPanel, m_BottomPanel}; }
    std::array<Ref<ResettableRepositionToResizeCam>, 3> PlacedParts() const;
    void SetupBackground();
    void SetCloseButtonVisible(bool visible);
    void OnPanelAnimationComplete(bool isHidden);
    void CountTimeInView();

    void UpdateTrayScale(const CrossPromoRules& rules);
    // Whatever its size.
    void StandOnEdge();
    void UpdateAdvertisementText(const CrossPromoRules& rules);
    void PlaceAdvertisementText(const CrossPromoRules& rules);
    void FitAdvertisementTextBackground();

    // Both are coloured in the game's style, the second kind darker.
    Ref<Renderer> m_Background;
    std::vector<Ref<Renderer>> m_DarkenedBackgrounds;
    Ref<LocalizedText> m_AdvertisementText;
    Ref<Renderer> m_AdvertisementTextBackground;
    // Hangs on one of the two anchors.
    Ref<SceneObject> m_Root, m_TopScreenAnchor, m_BottomScreenAnchor;
    // From the middle of the tray, in its usual size.
    float m_DistanceToEdge = 0;
    Ref<SceneObject> m_TouchBlocker;
    // The tray, and the keys above and below it.
    Ref<UIPanel> m_Panel, m_TopPanel, m_BottomPanel;
    // Between its limits the row of games is seen, however large the tray is.
    Ref<SceneObject> m_ScrollLimitParent;
    Ref<ResettableRepositionToResizeCam> m_TrayButtonParent, m_AdvertisementTextResize, m_HideButtonResize;
    // For a word at the left end; one at the right makes room for the close key.
    Vector3 m_AdTextWithButtonPosition{-735, 65.95f, -2}, m_AdTextNoButtonPosition{-823.5f, 65.95f, -2};
    Ref<SceneObject> m_HideButtonAnchor;
    // There only while the tray is open.
    Ref<SceneObject> m_HideOffscreenAnchor;
    // One of the four at most: above a tray at the lower edge or below one at the upper edge, for an open one or a closed one.
    Ref<SceneObject> m_TopShowTrayButtonParent, m_TopHideTrayButtonParent, m_BottomShowTrayButtonParent, m_BottomHideTrayButtonParent;
    Ref<UIButton> m_TopShowTrayButton, m_TopHideTrayButton, m_BottomShowTrayButton, m_BottomHideTrayButton;
    Ref<UIButton> m_HideButtonBottom, m_HideButtonTop;

    eScreenPosition m_CurrentPosition = eScreenPosition::BOTTOM;
    // As the template has them: of what the keys hang on, and of the limits.
    Vector3 m_InitialTopPanelScale, m_InitialBottomPanelScale, m_InitialScrollLimitsScale;
    bool m_InitialSizesSet = false;
    float m_InverseTrayScaler = 1;
    bool m_IsVisible = true, m_IsTrayOpen = false;
    // Seconds that the tray was open, in all.
    Timer m_TimeSpentInView{1};
    int m_TotalTimeSpent = 0;
};
}
