/*
 * Picks a piece of the layout to hide a chest on, then casts from the camera in each frame to tell
 * whether the child aims at it. CheckIfHuntPossible comes before OnARActivation, which reads its
 * answer and spawns; OnIntroDone then shows the chest and wakes the ring. From there OnFrame
 * raises one of two events that fill or drain the ring, and the full ring calls OnTreasureFound,
 * which ends the hunt and hands the chest to the payoff. m_ChosenGridObjects holds the pieces to
 * be told of the end, whether the chest is found or not.
 */
#include "game/scene/room/hunt/TreasureHuntController.h"

#include "core/extensions/ListExtensions.h"
#include "core/time/PauseManager.h"
#include "engine/physics/Physics.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/GearCount.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/grid/pieces/GridObject.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/room/ARCameraWorldScale.h"
#include "game/scene/room/ARController.h"
#include "game/scene/room/ARHitController.h"
#include "game/scene/room/ARToolsController.h"
#include "game/scene/room/ARUIController.h"
#include "game/scene/room/hunt/ARTreasureHuntProgressionUI.h"
#include "game/scene/room/hunt/Treasure.h"
#include "game/scene/room/hunt/TreasurePayoff.h"

namespace game
{
ENGINE_FIELDS(TreasureHuntController, m_Treasures, m_ShowCaseTreasure, m_TreasurePayoff, m_TreasureLayer, m_RayCastLayerMask,
              m_FaderRenderer)

namespace
{
// How far beside the chest the child may look, in tiles: less when it is near.
constexpr float MIN_SPHERE_CAST_RADIUS = 0.5f,
                MAX_SPHERE_CAST_RADIUS = MIN_SPHERE_CAST_RADIUS * ARCameraWorldScale::MIN_ZOOM / ARCameraWorldScale::MAX_ZOOM;
constexpr float CAST_LENGTH = 1000;
// Of a chest, in tiles: its middle above the ground, and half of its width.
constexpr float CHEST_MIDDLE = 0.1f, CHEST_RADIUS = 0.1f;
// A child that walks around the table looks down on it at this angle. It need not see the chest from everywhere.
constexpr float SIGHT = 38;
// One ray each 45 degrees; three clear ones are enough.
constexpr int SIDES = 8, OPEN_SIDES = 3;
constexpr float DARK_ALPHA = 0.75f, DARK_SECONDS = 0.5f;
}

void TreasureHuntController::Init()
{
    HideDarkFaderAtOnce();
    const Ref<ARController> room = ARController::Instance();
    m_ARHitController = room->GetARToolsController()->GetARHitController();
    m_ARCameraWorldScale = room->GetARToolsController()->GetARCameraWorldScale();
    m_ARTreasureHuntProgressionUI = room->GetARUIController()->GetARTreasureHuntProgressionUI();
    for (const Ref<Treasure>& chest : m_Treasures)
        chest->Init(this);
    m_ShowCaseTreasure->Init(this);
    m_TreasurePayoff->Init(this);
    m_ShowCaseTreasure->Owner()->SetLocalScale({});
}

// Whether there is something to hunt

bool TreasureHuntController::CheckIfHuntPossible()
{
    // Kept, because OnARActivation and OnFrame go by this answer later.
    m_IsHuntPossible = FindIfPossible();
    if (!m_IsHuntPossible)
    {
        m_IsHuntActive = false;
        ARController::Instance()->GetARUIController()->HideTreasureIconPanel();
    }
    return m_IsHuntPossible;
}

bool TreasureHuntController::FindIfPossible()
{
    const eGameMode mode = PlayState::Now().m_Mode;
    if ((mode != eGameMode::BUILD_MODE && mode != eGameMode::AR_MODE) || !ARController::IsLayoutReady() ||
        !Global::ARHelper::CanSpawnARChest())
        return false;
    // Its gear would be the last one, and wait for others for ever.
    if (WinnableObjectManager::Instance()->IsGameFinished())
        return false;
    // Last, as it casts many rays and reads the pieces of a layout that must be ready.
    UpdatePotentialGridObjects();
    return !m_PotentionalTreasureGridObjects.empty();
}

void TreasureHuntController::UpdatePotentialGridObjects()
{
    m_PotentionalTreasureGridObjects.clear();
    for (const Ref<GridObject>& piece : ToolProvider::GetCurrentBuilderMode()->SnapGridObjects())
        if (piece && piece->CanContainsTreasure())
            m_PotentionalTreasureGridObjects.push_back({piece, piece->GetTreasureAnchorComponent()->TreasureAnchors()});
    const auto showBlockers = [this](bool areShown)
    {
        for (const sHidingPlaces& places : m_PotentionalTreasureGridObjects)
            places.m_Piece->GetTreasureAnchorComponent()->ShowAllBlockers(areShown);
    };
    // Up on all pieces before the first test, so one piece's blockers can count against a
    // neighbour's places too.
    showBlockers(true);
    for (sHidingPlaces& places : m_PotentionalTreasureGridObjects)
        std::erase_if(places.m_Anchors, [this](const TreasureAnchor& place) { return !IsOpen(place); });
    // Down before the empty entries go, because showBlockers walks this list and would miss the
    // pieces taken off it.
    showBlockers(false);
    std::erase_if(m_PotentionalTreasureGridObjects, [](const sHidingPlaces& places) { return places.m_Anchors.empty(); });
}

// No toy of the child's stands there, and from some sides neither toys nor mountains are in the way.
bool TreasureHuntController::IsOpen(const TreasureAnchor& place) const
{
    const unsigned toys = LayerMask({"ToyCollider"});
    const Vector3 chest = place.m_Anchor->Position() + Vector3{0, CHEST_MIDDLE, 0};
    if (!Physics::Around(chest, CHEST_RADIUS, toys).empty())
        return false;
    int open = 0;
    // Ends at the third clear side, so open never passes OPEN_SIDES and the comparison below
    // holds.
    for (int side = 0; side < SIDES && open < OPEN_SIDES; ++side)
    {
        // The ray runs from the chest up to the eye, hence the minus. Side 2 is turned by 90
        // degrees.
        const Vector3 sight = Quaternion::FromAngles({-SIGHT, 360.0f / SIDES * float(side), 0}) * Vector3{0, 0, 1};
        // Every hit is needed, not just the nearest: a chest may be hit first, with a toy behind
        // it.
        const auto hits = Physics::RayCastAll({chest, sight}, CAST_LENGTH, toys | m_RayCastLayerMask);
        // A chest's own collider doesn't block, and a ray that hits nothing counts as clear.
        open += std::ranges::all_of(hits, [](const sRayHit& hit) { return bool(hit.m_Collider->Get<Treasure>()); });
    }
    return open == OPEN_SIDES;
}

// The hunt begins and ends

void TreasureHuntController::OnARActivation()
{
    m_IsIntroDone = false;
    m_IsHuntActive = m_IsHuntPossible && ARController::Instance()->IsTreasurePanelShown();
    if (m_IsHuntActive)
        StartHunt();
}

void TreasureHuntController::StartHunt()
{
    // Searched again, since the layout may have changed after the last check and SpawnChests takes
    // entries off the list.
    UpdatePotentialGridObjects();
    if (GearCount::Collected() >= GearCount::Needed())
        return;
    SpawnChests(1);
    m_ARTreasureHuntProgressionUI->m_OnProgressionDone.AddOnce(this, &TreasureHuntController::OnTreasureFound);
}

void TreasureHuntController::SpawnChests(int count)
{
    for (const Ref<Treasure>& chest : m_Treasures)
        chest->Deactivate();
    // With three wanted and two pieces left, it ends after two.
    for (int i = 0; i < count && !m_PotentionalTreasureGridObjects.empty(); ++i)
    {
        // A copy, because the entry is erased below while piece and anchor are still in use.
        const auto [piece, anchors] = AnyOf(m_PotentionalTreasureGridObjects);
        const TreasureAnchor& anchor = AnyOf(anchors);
        if (i < int(m_Treasures.size()))
        {
            m_Treasures[std::size_t(i)]->ActivateInBuilderMode(&anchor);
            InGameTelemetry::OnGearSpawned("CHEST", false);
        }
        piece->OnTreasureAnchored(anchor);
        piece->GetTreasureAnchorComponent()->m_OnHidingPlaceLost.AddOnce(this, &TreasureHuntController::OnHidingPlaceLost);
        // No piece gets a second chest.
        std::erase_if(m_PotentionalTreasureGridObjects, [&](const sHidingPlaces& places) { return places.m_Piece == piece; });
        m_ChosenGridObjects.push_back(piece);
    }
}

void TreasureHuntController::OnARDeactivation()
{
    m_TreasurePayoff->CancelChestIntro();
    for (const Ref<Treasure>& chest : m_Treasures)
        if (chest)
            chest->Deactivate();
    // The list is emptied before the calls, so none of them can change what is being walked.
    for (const Ref<GridObject>& piece : std::exchange(m_ChosenGridObjects, {}))
        if (piece)
            piece->OnTreasureUnanchored();
    m_ARTreasureHuntProgressionUI->Deactivate();
}

void TreasureHuntController::OnHidingPlaceLost(Ref<TreasureAnchorComponent> anchors)
{
    const auto hidesHere = [&](const Ref<Treasure>& chest)
    {
        // An anchor without an object must not match: a chest that hides nowhere has none either,
        // and null would equal null.
        return chest && std::ranges::any_of(anchors->TreasureAnchors(), [&](const TreasureAnchor& anchor)
                                            { return anchor.m_Anchor && anchor.m_Anchor == chest->GetTreasureAnchor(); });
    };
    if (const auto found = std::ranges::find_if(m_Treasures, hidesHere); found != m_Treasures.end())
        (*found)->Deactivate();
    // The piece is forgotten here, so it isn't told of the hunt's end.
    std::erase_if(m_ChosenGridObjects,
                  [&](const Ref<GridObject>& piece) { return !piece || piece->GetTreasureAnchorComponent() == anchors; });
}

Ref<Treasure> TreasureHuntController::RandomActivatedChest() const
{
    // The first in the list, not a random one; null when none can be seen.
    const auto found = std::ranges::find_if(m_Treasures, [](const Ref<Treasure>& chest) { return chest && chest->IsActivated(); });
    return found == m_Treasures.end() ? nullptr : *found;
}

void TreasureHuntController::OnIntroBegin()
{
    m_IsIntroDone = false;
    // Only the looks change. The anchor stays, and by it OnIntroDone finds the chests to show
    // again.
    for (const Ref<Treasure>& chest : m_Treasures)
        if (chest->GetTreasureAnchor())
            chest->SetVisualStatus(false, false);
}

void TreasureHuntController::OnIntroDone()
{
    for (const Ref<Treasure>& chest : m_Treasures)
        if (chest->GetTreasureAnchor())
            chest->SetVisualStatus(true, true);
    m_ARTreasureHuntProgressionUI->Activate();
    m_IsIntroDone = true;
}

// Looking for it

bool TreasureHuntController::CanCheckForTreasure() const
{
    return m_IsHuntPossible && m_IsHuntActive && m_IsIntroDone && !m_TreasurePayoff->IsPlayingPayoff() && m_ARHitController->IsLocked();
}

void TreasureHuntController::OnFrame()
{
    // While one condition fails neither event is raised, so the ring stands still rather than
    // emptying.
    if (!PauseManager::IsPaused() && CanCheckForTreasure())
        CheckScreenCenterForTreasure();
}

void TreasureHuntController::CheckScreenCenterForTreasure()
{
    const Ref<Treasure> near = CheckSphereCast();
    // Set before the event: this call may fill the ring, and OnTreasureFound reads it at once.
    m_CurrentTreasureOnScreen = near ? CheckRayCast(*near) : nullptr;
    (m_CurrentTreasureOnScreen ? m_OnScreenCenterOnTreasureArea : m_OnScreenCenterOutsideTreasureArea).Raise();
}

Ref<Treasure> TreasureHuntController::ChestOf(const SceneObject& object) const
{
    const auto found = std::ranges::find_if(m_Treasures, [&](const Ref<Treasure>& chest) { return chest && &*chest->Owner() == &object; });
    // For layer 9 the mask is shifted right by nine, and the lowest bit tells whether it is
    // included.
    return found == m_Treasures.end() || !(m_TreasureLayer >> object.Layer() & 1) ? nullptr : *found;
}

Ref<Treasure> TreasureHuntController::CheckSphereCast() const
{
    const Ray sight{m_ARCameraWorldScale->MatrixPosition(), m_ARCameraWorldScale->Owner()->Forward()};
    // Ratio 0.5 gives the mean of the two radii; Clamp01 keeps ratios beyond 0 and 1 at the ends.
    const float radius = Lerp(MIN_SPHERE_CAST_RADIUS, MAX_SPHERE_CAST_RADIUS, Clamp01(m_ARCameraWorldScale->Ratio()));
    // All hits are walked, as other things may come before the chest; whether they hide it is for
    // CheckRayCast.
    for (const sRayHit& hit : Physics::SphereCastAll(sight, radius, CAST_LENGTH, m_RayCastLayerMask))
        if (const Ref<Treasure> chest = ChestOf(*hit.m_Collider->Owner()))
            return chest;
    return {};
}

// Nothing may stand before it.
Ref<Treasure> TreasureHuntController::CheckRayCast(const Treasure& seen) const
{
    const Vector3 eye = m_ARCameraWorldScale->MatrixPosition();
    // Aimed at the chest itself, since the wide cast may have found it beside the middle of the
    // screen.
    const auto hit = Physics::RayCast({eye, (seen.Owner()->Position() - eye).Normalized()}, CAST_LENGTH, m_RayCastLayerMask);
    return hit ? ChestOf(*hit->m_Collider->Owner()) : nullptr;
}

void TreasureHuntController::OnTreasureFound()
{
    m_ARTreasureHuntProgressionUI->m_OnProgressionDone.Remove(this, &TreasureHuntController::OnTreasureFound);
    m_IsHuntActive = false;
    ARController::Instance()->GetARUIController()->HideTreasureIconPanel();
    for (const Ref<GridObject>& piece : std::exchange(m_ChosenGridObjects, {}))
        if (piece)
            piece->OnTreasureFound();
    // The found chest stays in view for the payoff.
    for (const Ref<Treasure>& chest : m_Treasures)
        if (chest != m_CurrentTreasureOnScreen)
            chest->SetVisualStatus(false, false);
    m_ARTreasureHuntProgressionUI->Hide();
    m_TreasurePayoff->StartPayoff(m_CurrentTreasureOnScreen);
}

// The room darkens around the chest

Tween TreasureHuntController::ShowDarkFader()
{
    m_FaderRenderer->SetEnabled(true);
    return FadeDark(DARK_ALPHA);
}

Tween TreasureHuntController::HideDarkFader()
{
    // Switched off only once it is clear, or it would vanish at a stroke.
    return FadeDark(0).OnComplete([fader = m_FaderRenderer] { fader->SetEnabled(false); });
}

void TreasureHuntController::HideDarkFaderAtOnce()
{
    // A fade still running would set the alpha anew.
    m_DarkFaderTween.Kill();
    m_FaderRenderer->OwnMaterial()->SetAlpha(0);
    m_FaderRenderer->SetEnabled(false);
}

Tween TreasureHuntController::FadeDark(float alpha)
{
    m_DarkFaderTween.Kill();
    // Kept as well as returned, so the next fade can stop this one.
    return m_DarkFaderTween = FadeTo(m_FaderRenderer->OwnMaterial(), alpha, DARK_SECONDS).Ease(eEase::LINEAR);
}
}
