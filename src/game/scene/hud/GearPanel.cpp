/*
 * Shows the collected gears and the bag in a panel that slides in and out. Initialize builds the
 * container and the bag and has to come first, since most other methods reach through them without
 * asking. The number of gears is read from GearCount each time and is 0 without a board. Whatever
 * shakes the bag is kept in one list, so that a new shake can end the one before.
 */
#include "game/scene/hud/GearPanel.h"

#include "core/extensions/SceneObjectExtensions.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/GearCount.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/collection/rewards/Bag.h"
#include "game/grid/board/Board.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/scene/hud/GearPanelContainer.h"
#include "ui/widgets/buttons/UIPanel.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(GearPanel, m_Panel, m_ParticleSystem, m_GearPanelContainerAnchor)

int GearPanel::CollectedGears() { return Board::Current() ? GearCount::Collected() : 0; }

void GearPanel::OnDestroy()
{
    m_OnGearsScaledDown.Clear();
    for (const Tween& tween : m_SurprisePackFtuxHintSequence)
        tween.Kill();
}

void GearPanel::Initialize()
{
    // A repeated call keeps the container and the bag, and just refreshes the count and the lock.
    // It leaves the panel slid out either way.
    if (!m_CurrentGearPanelContainer)
    {
        m_CurrentGearPanelContainer = Instantiate(Load<GearPanelContainer>(GearPanelContainer::TEMPLATE_PATH), m_GearPanelContainerAnchor);
        ResetLocalValues(m_CurrentGearPanelContainer->Owner());
    }
    m_CurrentGearPanelContainer->UpdateGearCount(CollectedGears());
    InstantiateBag(false);
    m_CurrentGearPanelContainer->LockIcon()->Owner()->SetActive(!WinnableObjectManager::Instance()->FindNextWinnableObject(false));
    SlideOut();
}

void GearPanel::UpdateIcons()
{
    if (!m_CurrentGearPanelContainer)
        return;
    // Gears that were scaled down would stay too small to see, even when the count switches them
    // on.
    m_CurrentGearPanelContainer->ResetGearScales();
    m_CurrentGearPanelContainer->UpdateGearCount(CollectedGears());
}

// An index outside the slots throws; a negative one becomes a huge unsigned number and throws as
// well.
Ref<SceneObject> GearPanel::GetGearAnchor(int index) const { return m_CurrentGearPanelContainer->GearAnchors().at(std::size_t(index)); }

void GearPanel::SlideIn()
{
    if (m_Panel->IsHidden())
        m_Panel->Show();
}

void GearPanel::SlideOut()
{
    if (!m_Panel->IsHidden())
        m_Panel->Hide();
}

void GearPanel::ScaleDownGears()
{
    m_CurrentGearPanelContainer->ScaleDownGears([self = Ref(this)] { self->m_OnGearsScaledDown.Raise(); });
}

void GearPanel::ScaleUpGears() { m_CurrentGearPanelContainer->ScaleUpGears(); }

void GearPanel::OnGearAnchored(int index)
{
    m_ParticleSystem->Owner()->SetPosition(GetGearAnchor(index)->Position() + ON_GEAR_ANCHORED_PARTICLE_OFFSET);
    m_ParticleSystem->Play();
    // The gear that has just landed must already be counted here, or the first one would be seen
    // as 0.
    if (GenericFunctions::IsTutorialOver() && CollectedGears() == 1)
        ShakeBagOnce();
}

// The bag

void GearPanel::InstantiateBag(bool destroyPreviousBag)
{
    // The destroyed bag has to read as empty in the next check, which otherwise returns before a
    // new one is made.
    if (destroyPreviousBag && m_Bag)
        DestroyNow(m_Bag->Owner());
    if (m_Bag)
        return;
    m_Bag = Instantiate(Load<Bag>(BAG_PATH), m_CurrentGearPanelContainer->BagAnchor());
    ResetLocalValues(m_Bag->Owner());
    m_Bag->Init();
}

// The first gear of three wakes it.
void GearPanel::ShakeBagOnce()
{
    StopBagShakeSequence(true);
    const Ref<SceneObject> bag = m_Bag->PanelShakeAnchor();
    const Sequence shake;
    // Turning and growing share the first second, and the way back takes another half: 1.5 seconds
    // in all.
    shake.Append(ShakeTurn(bag, {0, 0, -65}, 1, {.m_Swings = 5, .m_Randomness = 20})).Join(ScaleTo(bag, 1.5f, 1));
    shake.Append(ScaleTo(bag, 1, 0.5f)).Join(TurnTo(bag, {}, 0.5f));
    m_SurprisePackFtuxHintSequence = {shake};
}

void GearPanel::StartBagShakeSequence(bool interruptExistingSequence)
{
    if (!m_SurprisePackFtuxHintSequence.empty() && !interruptExistingSequence)
        return;
    StopBagShakeSequence(true);
    constexpr float GROWTH = 0.5f, OVERSHOOT = 5;
    const Ref<SceneObject> bag = m_Bag->PanelShakeAnchor();
    // The endless wobble is delayed by the 0.5 seconds of growth, so it starts when the bag has
    // its full size.
    m_SurprisePackFtuxHintSequence = {ScaleTo(bag, {1.5f, 1.5f, 1}, GROWTH).Ease(eEase::OUT_BACK, OVERSHOOT),
                                      PunchTurn(bag, {0, 0, 15}, 1, 3, 1).Delay(GROWTH).Forever()};
    m_Bag->PlayFTUXParticles();
}

void GearPanel::StopBagShakeSequence(bool resetBagImmediately)
{
    // The list is emptied before the tweens are killed, so StartBagShakeSequence finds nothing
    // running afterwards. This also happens when there is no bag.
    for (const Tween& tween : std::exchange(m_SurprisePackFtuxHintSequence, {}))
        tween.Kill();
    if (!m_Bag)
        return;
    if (IsTutorialStepActive())
        m_Bag->StopFTUXParticles();
    m_Bag->ResetPanelShakeScale(resetBagImmediately);
}
}
