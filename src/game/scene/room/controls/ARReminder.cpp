/*
 * Draws attention to the reminder with a magnifier that grows, turns and shrinks in a loop, and
 * marks the chest itself with rings of particles. Show starts the loop, and Hide ends it together
 * with the rings. Init has to come before either, because stopping the loop writes back the scale
 * and place recorded there.
 */
#include "game/scene/room/controls/ARReminder.h"

#include "core/extensions/SceneObjectExtensions.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(ARReminder, m_ARReminderPanel, m_ARReminderbutton, m_ARReminderMagnifierSprite, m_ARReminderVanishedAnchor,
              m_ARReminderUnvanishedAnchor, m_ARChestHintParticles, m_NonCountrySideHintColor, m_CountrySideHintColor)

namespace
{
constexpr const char* AR_CHEST_HINT_PARTICLES = "Prefabs/ParticleEffects/ChestHintParticles";
constexpr Vector3 AR_CHEST_HINT_PARTICLES_SCALE{15, 15, 15}, AR_REMINDER_TARGET_MAX_SCALE{2, 2, 1};
constexpr const char* COUNTRYSIDE = "COUNTRYSIDE";
}

void ARReminder::Init()
{
    m_InitialMagnifierLocalPosition = m_ARReminderMagnifierSprite->Owner()->LocalPosition();
    m_InitialMagnifierLocalScale = m_ARReminderMagnifierSprite->Owner()->LocalScale();
}

void ARReminder::OnDestroy()
{
    m_ARReminderContainerTween.Kill();
    m_MagnifierTweenSequence.Kill();
}

void ARReminder::Show()
{
    m_ARReminderPanel->Show();
    Animate();
}

void ARReminder::Hide()
{
    m_ARReminderPanel->Hide();
    StopAnimation();
    // Left playing, they would go with the chest to the corner of the board.
    if (m_ARChestHintParticles)
        m_ARChestHintParticles->StopAndClear();
}

void ARReminder::Move(Ref<SceneObject> anchor)
{
    // A slide still under way is ended first, or two tweens would pull the reminder to different
    // places. Only x changes; the anchor's height is ignored.
    m_ARReminderContainerTween.Kill();
    m_ARReminderContainerTween = MoveLocalTo(Owner(), eAlong::X, anchor->LocalPosition().x, 0.3f).Ease(eEase::IN_OUT_QUAD);
}

// Plays one round of three half-second steps, with a delay of one second, and calls itself again
// when it is complete. StopAnimation puts back scale and place but not the turn, so rounds add up:
// four quarter turns bring the magnifier full circle.
void ARReminder::Animate()
{
    StopAnimation();
    const Ref<SceneObject> magnifier = m_ARReminderMagnifierSprite->Owner();
    m_MagnifierTweenSequence = Sequence()
                                   .Append(ScaleTo(magnifier, AR_REMINDER_TARGET_MAX_SCALE, 0.5f))
                                   .Append(TurnBy(magnifier, {0, 0, -90}, 0.5f))
                                   .Append(ScaleTo(magnifier, m_InitialMagnifierLocalScale, 0.5f))
                                   .Delay(1)
                                   .OnComplete(this, &ARReminder::Animate);
}

void ARReminder::StopAnimation()
{
    m_MagnifierTweenSequence.Kill();
    m_ARReminderMagnifierSprite->Owner()->SetLocalScale(m_InitialMagnifierLocalScale);
    m_ARReminderMagnifierSprite->Owner()->SetLocalPosition(m_InitialMagnifierLocalPosition);
}

// The chest

void ARReminder::ShowWhere(Ref<SceneObject> chest)
{
    // Loaded on the first call and kept for later ones, even if that call brings no chest. The
    // check below needs it to exist.
    if (!m_ARChestHintParticles)
        m_ARChestHintParticles = Instantiate(Load<ParticleSystem>(AR_CHEST_HINT_PARTICLES));
    // Rings that are already playing stay where they are, even when another chest is given.
    if (!chest || m_ARChestHintParticles->IsPlaying())
        return;
    const Ref<SceneObject> rings = m_ARChestHintParticles->Owner();
    rings->AttachKeepingLocal(chest);
    // The reset comes after attaching, so that the rings sit on the chest, and before the scale,
    // which it would otherwise undo.
    ResetLocalValues(rings);
    rings->SetLocalScale(AR_CHEST_HINT_PARTICLES_SCALE);
    // The pack that most of the layout is built from decides the colour, which is set before
    // playing so that the first rings have it.
    const bool isOnGrass = ToolProvider::GetCurrentBuilderMode()->MajorityItemPack() == COUNTRYSIDE;
    m_ARChestHintParticles->SetStartColour(isOnGrass ? m_CountrySideHintColor : m_NonCountrySideHintColor);
    m_ARChestHintParticles->Play();
}
}
