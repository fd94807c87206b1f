#pragma once

#include "engine/Engine.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Sequence.h"

namespace game
{
class PemboSprite;
class UIButton;
class UIPanel;

// The magnifier at the edge of the screen: a tap on it makes rings of light around the hidden chest.
class ARReminder : public Component
{
    ENGINE_CLASS(ARReminder, Component)

public:
    void Init();
    void Show();
    void Hide();
    // Beside the screen and back, while all controls leave the layout to itself.
    void MoveIn() { Move(m_ARReminderUnvanishedAnchor); }
    void MoveOut() { Move(m_ARReminderVanishedAnchor); }
    Ref<UIButton> GetButton() const { return m_ARReminderbutton; }

    void ShowWhere(Ref<SceneObject> chest);

protected:
    void OnDestroy() override;

private:
    void Move(Ref<SceneObject> anchor);
    void Animate();
    void StopAnimation();

    Ref<UIPanel> m_ARReminderPanel;
    Ref<UIButton> m_ARReminderbutton;
    Ref<PemboSprite> m_ARReminderMagnifierSprite;
    Ref<SceneObject> m_ARReminderVanishedAnchor, m_ARReminderUnvanishedAnchor;
    // Made when they are needed. Grass needs another colour than snow and sand.
    Ref<ParticleSystem> m_ARChestHintParticles;
    Colour m_NonCountrySideHintColor = WHITE, m_CountrySideHintColor = WHITE;

    Tween m_ARReminderContainerTween, m_MagnifierTweenSequence;
    Vector3 m_InitialMagnifierLocalPosition, m_InitialMagnifierLocalScale;
};
}
