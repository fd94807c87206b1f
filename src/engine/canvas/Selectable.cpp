/*
 * Works out how a widget looks from whether it is usable, pressed, selected or under a pointer.
 * The handlers set a flag and call Refresh, which has State judge all flags anew and ShowState
 * tint the graphic or swap its sprite. The selection belongs to the EventSystem: Select and
 * Deselect only ask it, and m_IsSelected follows in OnSelect and OnDeselect. Arrow keys arrive in
 * OnMove, and FindNext either follows set links or searches the screen.
 */
#include "engine/canvas/Selectable.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/EventSystem.h"

namespace engine
{
ENGINE_FIELDS(Selectable, m_IsInteractable, m_TargetGraphic, m_Transition, m_Colours, m_SpriteStates, m_Navigation)

// The state

Colour sColourBlock::operator[](eSelectionState state) const
{
    // In the order of eSelectionState, whose value is the index; the sprites in ShowState rely on
    // it too.
    const Colour colours[] = {m_Normal, m_Highlighted, m_Pressed, m_Disabled};
    return colours[int(state)];
}

// Keys begin anew then.
static void Deselect(Ref<SceneObject> object)
{
    // Only if it is still the selected one, or another widget would lose its selection.
    if (const Ref<EventSystem> events = EventSystem::Current(); events && events->Selected() == object)
        events->SetSelected({});
}

bool Selectable::IsInteractable() const { return m_IsInteractable && CanvasGroup::AllowsInteraction(Owner()); }

void Selectable::SetInteractable(bool isInteractable)
{
    if (std::exchange(m_IsInteractable, isInteractable) == isInteractable)
        return;
    if (!isInteractable && m_IsSelected)
        Deselect(Owner());
    Refresh();
}

eSelectionState Selectable::State() const
{
    if (!IsInteractable())
        return eSelectionState::DISABLED;
    // A press that slides off no longer shows, but m_IsPressed stays until the pointer goes up, so
    // sliding back shows it again.
    if (m_IsPressed && m_IsPointerInside)
        return eSelectionState::PRESSED;
    // A finger selects what it touches, too, and nobody needs to see that.
    const Ref<EventSystem> events = m_IsSelected ? EventSystem::Current() : nullptr;
    return m_IsPointerInside || (events && events->AreKeysUsed()) ? eSelectionState::HIGHLIGHTED : eSelectionState::NORMAL;
}

void Selectable::Refresh(bool isInstant)
{
    if (IsActiveAndEnabled())
        ShowState(State(), isInstant);
}

void Selectable::ShowState(eSelectionState state, bool isInstant)
{
    if (!m_TargetGraphic || m_Transition == eTransition::NONE)
        return;
    if (m_Transition == eTransition::COLOUR_TINT)
    {
        const Colour colour = m_Colours[state];
        // The multiplier is for brightness only: a disabled alpha of 0.5 stays 0.5 with a
        // multiplier of 2.
        m_TargetGraphic->FadeTo((colour * m_Colours.m_Multiplier).WithAlpha(colour.a), isInstant ? 0 : m_Colours.m_FadeDuration);
    }
    else
    {
        // NORMAL has no sprite of its own; the empty one makes SwapSprite put the usual one back.
        const sSprite* const sprites[] = {nullptr, &m_SpriteStates.m_Highlighted, &m_SpriteStates.m_Pressed, &m_SpriteStates.m_Disabled};
        SwapSprite(sprites[int(state)] ? *sprites[int(state)] : sSprite());
    }
}

void Selectable::SwapSprite(const sSprite& sprite)
{
    Image* const image = Cast<Image>(&*m_TargetGraphic);
    if (!image)
        return;
    if (sprite.m_Texture)
    {
        // Kept at the first swap only. From HIGHLIGHTED to PRESSED the image already holds a
        // swapped sprite, which must not be taken for the usual one. Putting it back also forgets
        // it, so a sprite set in between becomes the next usual one.
        if (!m_UsualSprite)
            m_UsualSprite = image->GetSprite();
        image->SetSprite(sprite);
    }
    else if (m_UsualSprite)
        image->SetSprite(*std::exchange(m_UsualSprite, std::nullopt));
}

void Selectable::SetColours(const sColourBlock& colours)
{
    if (std::exchange(m_Colours, colours) != colours)
        Refresh(true);
}

void Selectable::OnCreate()
{
    if (!m_TargetGraphic)
        m_TargetGraphic = Get<Graphic>();
}

void Selectable::OnEnable() { Refresh(true); }

void Selectable::OnDisable()
{
    // Has to come before the flags are cleared, since it depends on m_IsSelected.
    if (m_IsSelected)
        Deselect(Owner());
    m_IsPointerInside = m_IsPressed = m_IsSelected = false;
    // Not through Refresh, which does nothing for a widget that is no longer active and enabled.
    ShowState(eSelectionState::NORMAL, true);
}

void Selectable::OnDestroy()
{
    m_SpriteStates = {};
    m_UsualSprite.reset();
}

// Fingers and keys

// The outermost canvas. Without one, all that hangs together.
static Ref<SceneObject> ScreenOf(Ref<SceneObject> object)
{
    Ref<SceneObject> screen;
    // Goes on to the top, so that of nested canvases the last one found, the outermost, counts.
    for (Ref<SceneObject> above = object; above; above = above->Parent())
        if (above->Get<Canvas>())
            screen = above;
    return screen ? screen : object->Root();
}

void Selectable::Select()
{
    if (const Ref<EventSystem> events = EventSystem::Current())
        events->SetSelected(Owner());
}

void Selectable::OnPointerEnter(sPointer&)
{
    m_IsPointerInside = true;
    Refresh();
}

void Selectable::OnPointerExit(sPointer&)
{
    m_IsPointerInside = false;
    Refresh();
}

void Selectable::OnPointerDown(sPointer&)
{
    // Noted even when the widget can't be used, so it shows as pressed if it becomes usable under
    // the finger.
    m_IsPressed = true;
    if (IsInteractable() && m_Navigation.m_Mode != eNavigation::NONE)
        Select();
    Refresh();
}

void Selectable::OnPointerUp(sPointer&)
{
    m_IsPressed = false;
    Refresh();
}

void Selectable::OnSelect()
{
    m_IsSelected = true;
    Refresh();
}

void Selectable::OnDeselect()
{
    m_IsSelected = false;
    Refresh();
}

void Selectable::OnMove(eMove direction)
{
    if (const Ref<Selectable> next = FindNext(direction))
        next->Select();
}

Ref<Selectable>& sNavigation::operator[](eMove direction)
{
    // In the order of eMove, as are the WAYS in FindNearest.
    Ref<Selectable>* const neighbours[] = {&m_Left, &m_Right, &m_Up, &m_Down};
    return *neighbours[int(direction)];
}

Ref<Selectable> Selectable::FindNext(eMove direction) const
{
    if (m_Navigation.m_Mode == eNavigation::NONE)
        return {};
    return m_Navigation.m_Mode == eNavigation::EXPLICIT ? FollowLinks(direction) : FindNearest(direction);
}

// Over what is hidden or can't be used at the moment.
Ref<Selectable> Selectable::FollowLinks(eMove direction) const
{
    // Links may run in a circle.
    constexpr int MOST_STEPS = 100;
    // A copy, because the operator isn't const. Below, each widget passed over leads on by its own
    // link in the same direction, whatever its mode.
    Ref<Selectable> next = sNavigation(m_Navigation)[direction];
    for (int i = 0; i < MOST_STEPS && next && !next->CanBeChosen(); ++i)
        next = sNavigation(next->m_Navigation)[direction];
    return next && next->CanBeChosen() && &*next != this ? next : nullptr;
}

Ref<Selectable> Selectable::FindNearest(eMove direction) const
{
    constexpr Vector3 WAYS[] = {{-1, 0, 0}, {1, 0, 0}, {0, 1, 0}, {0, -1, 0}};
    // Directions turn with the widget: for one that is rotated, right is its own right.
    const Vector3 way = Owner()->Rotation() * WAYS[int(direction)];
    const auto centre = [](const Selectable& widget)
    {
        const Vector2 middle = RectOf(widget.Owner())->GetRect().Centre();
        return widget.Owner()->ToWorld({middle.x, middle.y, 0});
    };
    // Near and straight ahead counts most.
    Ref<Selectable> best;
    float bestScore = 0;
    for (const Ref<Selectable>& other : ScreenOf(Owner())->GetAllBelow<Selectable>())
    {
        if (&*other == this || !other->CanBeChosen())
            continue;
        const Vector3 there = centre(*other) - centre(*this);
        // The score is the cosine of the angle divided by the distance. Straight ahead at 100
        // gives 0.01, but 100 ahead and 100 aside only 0.005, so even one straight ahead at 150
        // wins over that. Asking for ahead > 0 leaves out what lies behind, and also keeps a
        // widget with the same centre from dividing by zero.
        const float ahead = Vector3::Dot(there, way), distance = Vector3::Dot(there, there);
        if (ahead > 0 && ahead / distance > bestScore)
        {
            best = other;
            bestScore = ahead / distance;
        }
    }
    return best;
}

void Selectable::ShowPress()
{
    if (!IsActiveAndEnabled())
        return;
    // The flags stay as they are, so the Refresh in Release returns to whatever state is true by
    // then.
    ShowState(eSelectionState::PRESSED, false);
    Start(Release());
}

Routine Selectable::Release()
{
    co_yield Seconds(0.1f);
    Refresh();
}
}
