#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "news/button/PemboNetworkHubButtonConfiguration.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"
#include "ui/widgets/layout/ScaleByDeviceScreenSize.h"

namespace game
{
class PemboNetworkHubButtonUIEffect;
class PemboNetworkHubButtonUIPanel;

// What the button is about, as screens may hear it.
enum class ePemboNetworkHubButtonStatus
{
    UNKNOWN,
    DISPLAYED,
    HIDDEN,
    WILL_DISPLAY,
    SLIDING_OUT,
    SLIDING_IN,
    ACTIVE,
    IN_ACTIVE,
    INTERNAL_ERROR,
    NO_APP_ICONS_FOUND,
    // It changes its picture.
    SWITCH_ICON,
};

// The button to the maker's other games: one of them looks out of it, and every few seconds the next. An effect beside it moves it, and
// says when nobody sees the change.
class PemboNetworkHubButton : public Component
{
    ENGINE_CLASS(PemboNetworkHubButton, Component)

public:
    using LocationEntry = PemboNetworkHubButtonConfiguration::LocationEntry;

    // Before it is shown: for which screen.
    void InitializeButton(const LocationEntry& entry, const std::string& location);
    void ShowButton();
    void Hide();
    void HideImmediately();

    Ref<UIButton> Button() const { return m_Button; }
    const std::string& LocationName() const { return m_LocationName; }
    float Width() const { return m_ButtonCollider ? m_ButtonCollider->WorldBounds().Size().x : 0; }
    // All of it is there. Only then it can be tapped.
    bool IsVisible() const { return m_IsVisible; }
    void SetVisible(bool isVisible);
    // It slides in or out.
    bool IsAnimating() const { return m_IsAnimating; }
    // The code of the game that it shows.
    std::string GetCurrentImage() const;

    // From its parts.
    ePemboNetworkHubButtonStatus CurrentStatus() const { return m_CurrentStatus; }
    void SetCurrentStatus(ePemboNetworkHubButtonStatus status);

protected:
    void OnDestroy() override;

private:
    const std::vector<std::string>& Apps() const;
    bool CanShowButton(int index) const;
    bool HasImages() const;
    void SetNextImageIndex();
    void LoadCycleSettings();
    void SaveCycleSettings() const;

    void Slide();
    void StartCycle();
    Routine WaitAndFlipImage();
    void ShowImage() const;
    Wait Pause(float seconds) const;
    void CleanUp();

    // Its picture is on the object of the first.
    Ref<UIButton> m_Button;
    Ref<Collider> m_ButtonCollider;
    Ref<PemboNetworkHubButtonUIPanel> m_PemboNetworkHubButtonUIPanel;
    Ref<PemboNetworkHubButtonUIEffect> m_PemboNetworkHubButtonUIEffect;

    std::string m_LocationName;
    LocationEntry m_LocationEntry;
    ePemboNetworkHubButtonStatus m_CurrentStatus = ePemboNetworkHubButtonStatus::UNKNOWN;
    bool m_IsVisible = true, m_IsAnimating = false;
    // The first game has had its longer time.
    bool m_InitialWaitDone = false;
};

// Its touches.
class PemboNetworkHubButtonUI : public UIButton
{
    ENGINE_CLASS(PemboNetworkHubButtonUI, UIButton)

public:
    void OnButtonFire() override;
};

// Slides it in and out, and tells it so.
class PemboNetworkHubButtonUIPanel : public UIPanel
{
    ENGINE_CLASS(PemboNetworkHubButtonUIPanel, UIPanel)

public:
    enum class eSlideAxis
    {
        HORIZONTAL,
        VERTICAL,
    };

    using UIPanel::Hide;
    void Show(bool playSFX, bool canPause, bool useUnscaledTime) override;
    void Hide(bool playSFX, bool canPause, bool useUnscaledTime) override;
    void HideImmediate(bool stopAnimation) override;
    // Takes the button so far aside, and hides it along its axis only.
    void Offset(Vector2 offset);

protected:
    void InterpolationCompleteDelegate(Ref<SceneObject> animatedObject) override;

private:
    eSlideAxis m_CustomSlideAxis = eSlideAxis::HORIZONTAL;
    Ref<PemboNetworkHubButton> m_PemboNetworkHubButton;
};

// Keeps it within its corner or edge, however large it is.
class PemboNetworkHubButtonUIAnchorScale : public ScaleByDeviceScreenSize
{
    ENGINE_CLASS(PemboNetworkHubButtonUIAnchorScale, ScaleByDeviceScreenSize)

public:
    enum class eScreenPosition
    {
        TOP_LEFT,
        TOP_RIGHT,
        BOTTOM_RIGHT,
        BOTTOM_LEFT,
        RIGHT_EDGE,
        LEFT_EDGE,
        TOP_EDGE,
        BOTTOM_EDGE,
    };

    void UpdateScale() override;

private:
    void SetAnchorPoint() const;

    eScreenPosition m_ScreenPosition = eScreenPosition::BOTTOM_LEFT;
    Ref<SceneObject> m_PemboNetworkHubButtonContainer, m_PemboNetworkHubButtonTransform;
};
}
