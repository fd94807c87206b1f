#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Pointer.h"

namespace engine
{
enum class eSelectionState
{
    NORMAL,
    HIGHLIGHTED,
    PRESSED,
    DISABLED,
};

// The colours of a widget's states, with which its own colour is multiplied.
struct sColourBlock
{
    Colour m_Normal = WHITE, m_Highlighted{0.96f, 0.96f, 0.96f}, m_Pressed{0.78f, 0.78f, 0.78f}, m_Disabled{0.78f, 0.78f, 0.78f, 0.5f};
    float m_Multiplier = 1;
    // In seconds.
    float m_FadeDuration = 0.1f;
    ENGINE_RECORD(m_Normal, m_Highlighted, m_Pressed, m_Disabled, m_Multiplier, m_FadeDuration)

    bool operator==(const sColourBlock&) const = default;
    Colour operator[](eSelectionState state) const;
};

// Pictures for the states. Without one the usual picture stays.
struct sSpriteStates
{
    sSprite m_Highlighted, m_Pressed, m_Disabled;
    ENGINE_RECORD(m_Highlighted, m_Pressed, m_Disabled)
};

enum class eNavigation
{
    NONE,
    // The nearest in each direction.
    AUTOMATIC,
    EXPLICIT,
};

class Selectable;

// Where the arrow keys lead from a widget.
struct sNavigation
{
    eNavigation m_Mode = eNavigation::AUTOMATIC;
    Ref<Selectable> m_Up, m_Down, m_Left, m_Right;
    ENGINE_RECORD(m_Mode, m_Up, m_Down, m_Left, m_Right)

    Ref<Selectable>& operator[](eMove direction);
};

enum class eTransition
{
    NONE,
    COLOUR_TINT,
    SPRITE_SWAP,
};

// What buttons, toggles, sliders and their like share: they can be pressed and selected, and show it.
class Selectable : public CanvasBehaviour,
                   public IPointerEnterHandler,
                   public IPointerDownHandler,
                   public ISelectHandler,
                   public IMoveHandler
{
    ENGINE_CLASS(Selectable, CanvasBehaviour)

public:
    // Its own flag, against whether the groups above allow it too.
    bool IsInteractable() const;
    void SetInteractable(bool isInteractable);
    // The one that changes with the state: at first that on the same object.
    Ref<Graphic> TargetGraphic() const { return m_TargetGraphic; }
    eTransition Transition() const { return m_Transition; }
    const sColourBlock& Colours() const { return m_Colours; }
    void SetColours(const sColourBlock& colours);
    const sSpriteStates& SpriteStates() const { return m_SpriteStates; }
    void SetSpriteStates(const sSpriteStates& states) { m_SpriteStates = states; }
    const sNavigation& Navigation() const { return m_Navigation; }
    void SetNavigation(const sNavigation& navigation) { m_Navigation = navigation; }

    // Where an arrow key leads; none at the edge. It stays on the widget's own canvas.
    Ref<Selectable> FindNext(eMove direction) const;
    // Whether keys may lead here.
    bool CanBeChosen() const { return IsActiveAndEnabled() && m_Navigation.m_Mode != eNavigation::NONE && IsInteractable(); }
    void Select();
    eSelectionState State() const;
    // After anything that may change the state.
    void Refresh(bool isInstant = false);

    void OnPointerEnter(sPointer& pointer) override;
    void OnPointerExit(sPointer& pointer) override;
    void OnPointerDown(sPointer& pointer) override;
    void OnPointerUp(sPointer& pointer) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnMove(eMove direction) override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    // Shows a state, at once or over the fade duration.
    virtual void ShowState(eSelectionState state, bool isInstant);

    // For a moment, as a finger would.
    void ShowPress();

private:
    Ref<Selectable> FollowLinks(eMove direction) const;
    Ref<Selectable> FindNearest(eMove direction) const;
    void SwapSprite(const sSprite& sprite);
    Routine Release();

    bool m_IsInteractable = true;
    Ref<Graphic> m_TargetGraphic;
    eTransition m_Transition = eTransition::COLOUR_TINT;
    sColourBlock m_Colours;
    sSpriteStates m_SpriteStates;
    sNavigation m_Navigation;

    bool m_IsPointerInside = false, m_IsPressed = false, m_IsSelected = false;
    std::optional<sSprite> m_UsualSprite;
};
}
