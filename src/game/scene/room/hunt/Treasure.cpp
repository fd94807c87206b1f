/*
 * Hangs a chest on an anchor of the layout and takes it back, and moves its lid and gear. Init
 * must come first, since Open plays the effect made there. ShowGearInside belongs before
 * MoveGearOutside, which starts from wherever the gear is.
 */
#include "game/scene/room/hunt/Treasure.h"

#include "core/extensions/SceneObjectExtensions.h"
#include "engine/tween/Motions.h"
#include "game/scene/room/hunt/TreasureHuntController.h"

namespace game
{
ENGINE_FIELDS(Treasure, m_Visual, m_AuraParticles, m_TopTreasure, m_ClosedAnchor, m_OpenedAnchor, m_Gear, m_GearInsideAnchor,
              m_GearOutsideAnchor, m_PayoffAnchor, m_CenterAnchor)

namespace
{
constexpr float OPEN_SECONDS = 0.4f, CLOSE_SECONDS = 1, MOVE_OUTSIDE_DURATION = 1;
}

void Treasure::Init(Ref<TreasureHuntController> hunt)
{
    m_TreasureHuntController = hunt;
    m_ChestPayoffVFX = Instantiate(Load<ParticleSystem>("Prefabs/AR/ChestPayoff"), m_PayoffAnchor);
    m_ChestPayoffVFX->Owner()->SetLocalPosition({});
    m_ChestPayoffVFX->Owner()->SetLayerOfAll(Owner()->Layer());
    m_Visual->SetActive(false);
    HideGear();
}

// Hiding

void Treasure::ActivateInBuilderMode(const TreasureAnchor* anchor)
{
    if (anchor)
    {
        m_CurrentTreasureAnchor = anchor->m_Anchor;
        Owner()->AttachKeepingLocal(m_CurrentTreasureAnchor);
    }
    // Attached keeping its local values, it would stand off the anchor by whatever they were.
    ResetLocalValues(Owner());
    SetVisualStatus(true, true);
    HideGear();
}

void Treasure::Deactivate()
{
    m_CurrentTreasureAnchor = nullptr;
    // Back to the hunt, so the chest doesn't share the fate of the piece that carried it.
    if (m_TreasureHuntController)
        Owner()->AttachKeepingLocal(m_TreasureHuntController->Owner());
    ResetLocalValues(Owner());
    SetVisualStatus(false, false);
}

void Treasure::SetVisualStatus(bool isVisible, bool playAura)
{
    m_Visual->SetActive(isVisible);
    // Hiding stops the aura, whatever playAura says.
    SetAura(isVisible && playAura);
}

void Treasure::SetAura(bool isPlaying)
{
    if (m_AuraParticles)
        isPlaying ? m_AuraParticles->Play() : m_AuraParticles->Stop();
}

// Opening

Tween Treasure::Open()
{
    m_ChestPayoffVFX->Play();
    return TurnTo(m_TopTreasure, m_OpenedAnchor->LocalAngles(), OPEN_SECONDS);
}

Tween Treasure::Close() { return TurnTo(m_TopTreasure, m_ClosedAnchor->LocalAngles(), CLOSE_SECONDS); }

void Treasure::ShowGearInside()
{
    m_Gear->SetActive(true);
    m_Gear->AttachKeepingLocal(m_GearInsideAnchor);
    ResetLocalValues(m_Gear);
}

Tween Treasure::MoveGearOutside()
{
    // Its place in the world stays, so nothing jumps; the tweens then bring the local values to
    // rest at the new anchor.
    m_Gear->AttachKeepingWorld(m_GearOutsideAnchor);
    TurnTo(m_Gear, {}, MOVE_OUTSIDE_DURATION).Ease(eEase::IN_OUT_QUAD);
    ScaleTo(m_Gear, 1, MOVE_OUTSIDE_DURATION).Ease(eEase::IN_OUT_QUAD);
    // All three last equally long, so this one stands for the end of all.
    return MoveLocalTo(m_Gear, {}, MOVE_OUTSIDE_DURATION).Ease(eEase::IN_OUT_QUAD);
}
}
