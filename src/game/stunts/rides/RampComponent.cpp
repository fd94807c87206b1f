/*
 * Sends cars through the air from a ramp and decides how they come down. At the launch zone it
 * chooses the size of the jump, looks at what lies on the tile at the landing point, and keeps a
 * plan with the flight path and the landing path for each car in m_TrainDatas. At the end of the
 * flight OnTrainEndJump takes the plan out again, and either crashes the car or puts it on the new
 * track. When a driver lands, its wagons may crash behind it.
 */
#include "game/stunts/rides/RampComponent.h"

#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/track/CustomTrackPath.h"
#include "game/track/TrackAnchor.h"
#include "game/track/TrackPieceCatalogue.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/driving/JumpData.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/zones/StuntComponent.h"

namespace game
{
ENGINE_FIELDS(RampComponent, m_JumpDirection, m_SmallJumpConnector, m_BigJumpConnector, m_RampEdgeAnchor, m_JumpTrigger, m_LaunchTrigger,
              m_MidAirTrigger, m_RampPath, m_SmallJumpFlat, m_SmallJumpRamp, m_BigJumpFlat, m_BigJumpRamp)

void RampComponent::Initialize()
{
    CallOnEachCar({m_JumpTrigger}, &RampComponent::OnJumpTriggered);
    CallOnEachCar({m_LaunchTrigger}, &RampComponent::OnLaunchTriggered);
    AddZones({m_MidAirTrigger});
    // The flights that can follow m_RampPath. OnLaunchTriggered detaches them all before it
    // attaches one.
    m_JumpPaths = {m_SmallJumpFlat, m_SmallJumpRamp, m_BigJumpRamp, m_BigJumpFlat};
}

// Compares addresses, so every path but this ramp's own counts as flight, also one of another
// piece.
bool RampComponent::IsFlight(const TrackPath& path) const { return &*m_RampPath != &path; }

void RampComponent::OnDestroy()
{
    m_TrainDatas.clear();
    m_JumpPaths.clear();
    Super::OnDestroy();
}

// The leap

void RampComponent::OnJumpTriggered(Ref<BasicTrain> train, Ref<TrackEvent>) { Tell(train, Events::JUMP_TRIGGER); }

void RampComponent::OnLaunchTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    // Only a car that runs on the ramp's own path is launched.
    if (train->CurrentTrackPath() != Ref<TrackPath>(m_RampPath))
        return;
    const eJumpType jumpType = GetJumpType(train);
    const std::shared_ptr<JumpData> plan = GetJumpData(jumpType);
    plan->m_JumpType = jumpType;

    // An earlier car may have left another flight connected. With all of them gone, the chosen one
    // is the only flight that the ramp leads to.
    for (const Ref<CustomTrackPath>& path : m_JumpPaths)
        if (path)
            m_RampPath->RemoveConnectingPath(path->Id());
    m_RampPath->AddConnectingPath(plan->m_JumpPath->Id());

    train->SetOnArrivedAtPathEnd(
        [self = Ref(this)](Ref<BasicTrain> arrived)
        {
            if (self)
                self->OnTrainEndJump(arrived);
        });
    train->Jump(plan);
    // Stays until the landing, so that the car behind can find the size of this jump.
    m_TrainDatas[train] = plan;
    // Only a car with nothing coupled behind it gets this, which is the last of its train.
    if (!train->RearTrainCoupler() || !train->RearTrainCoupler()->GetAttachedTrain())
        train->SetDoTrainRefresh(true);
}

eJumpType RampComponent::GetJumpType(Ref<BasicTrain> train) const
{
    // A pulled car flies as the one before it, also when the boost has faded meanwhile.
    const Ref<TrainCoupler> coupler = train->FrontTrainCoupler();
    // Without a car in front the search is for null, which is never a key here, so the speed
    // decides. It also decides when the one in front has landed and its plan is gone.
    if (const auto leader = m_TrainDatas.find(coupler ? coupler->GetAttachedTrain() : nullptr); leader != m_TrainDatas.end())
        return leader->second->m_JumpType;
    // The speed is that of the front of the train, not of this car. Exactly BIG_JUMP_SPEED_FACTOR
    // is already a big jump.
    return train->GetFrontTrain()->CurrentSpeedFactor() >= BIG_JUMP_SPEED_FACTOR ? eJumpType::BIG : eJumpType::SMALL;
}

// The plan

std::shared_ptr<JumpData> RampComponent::GetJumpData(eJumpType jumpType) const
{
    const bool isBig = jumpType == eJumpType::BIG;
    const Vector3 landing = (isBig ? m_BigJumpConnector : m_SmallJumpConnector)->Position();
    const Ref<Board> board = GetGridObject() ? GetGridObject()->GetBoard() : nullptr;
    const Ref<GridHandler> handler = board ? board->GetGridHandler() : nullptr;
    // Outside the grid, on an empty tile or on a piece that is neither track nor stunt, the
    // default plan applies: a flat flight with a crash at its end.
    if (!handler || !handler->IsPointWithinGridBound(landing, false))
        return GetDefaultJumpData(jumpType);
    const Ref<Tile> tile = handler->GetTileFromWorldPosition(landing);
    const Ref<GridObject> snapped = tile ? tile->SnappedObject() : nullptr;
    if (!snapped || (snapped->GridObjectType() != eGridObjectType::TRACK && snapped->GridObjectType() != eGridObjectType::STUNT))
        return GetDefaultJumpData(jumpType);

    if (const Ref<RampComponent> landingRamp = snapped->GetGridComponent<RampComponent>())
    {
        const bool isAnyLarge = Cast<MultiGridObject>(snapped) || Cast<MultiGridObject>(m_AssociatedGridObject);
        const float distance = m_RampEdgeAnchor->ToLocal(landingRamp->m_RampEdgeAnchor->Position()).Length();
        // If either ramp is a MultiGridObject and their edges are closer than the limit for this
        // jump, the car takes the flat path, even towards a ramp that faces this one.
        const bool isForcedFlat = isAnyLarge && distance < (isBig ? MULTI_TILE_BIG_JUMP_DISTANCE : MULTI_TILE_SMALL_JUMP_DISTANCE);
        const std::shared_ptr<JumpData> plan = GetJumpToJumpData(tile, jumpType, landingRamp, isForcedFlat);
        plan->m_LandingOnFlat = isForcedFlat;
        return plan;
    }
    if (!snapped->GetGridComponent<TrackPieceComponent>())
        return GetDefaultJumpData(jumpType);
    const std::shared_ptr<JumpData> plan = GetJumpToTrackJumpData(tile, jumpType);
    plan->m_LandingOnFlat = true;
    return plan;
}

std::shared_ptr<JumpData> RampComponent::GetJumpToJumpData(Ref<Tile> tile, eJumpType jumpType, Ref<RampComponent> landingRamp,
                                                           bool isForcedFlat) const
{
    // About 1 when both ramps point the same way, -1 when they face each other and 0 when they
    // stand crosswise. The sign is dropped for the test, so only ramps that are too far askew get
    // the default plan.
    const float alignment = Vector3::Dot(m_JumpDirection->Forward(), landingRamp->m_JumpDirection->Forward());
    if (std::abs(alignment) < DOT_PRODUCT_ALIGNEMENT_MINIMUM)
        return GetDefaultJumpData(jumpType);
    // One that faces this ramp is met on its slope.
    const Ref<CustomTrackPath> slopePath = jumpType == eJumpType::BIG ? m_BigJumpRamp : m_SmallJumpRamp;
    // At an alignment of 1 the path is flat; at -1 it is the slope, unless isForcedFlat is set.
    const Ref<CustomTrackPath> path = alignment > 0 || isForcedFlat ? FlatPath(jumpType) : slopePath;
    return MakePlan(*tile, path, landingRamp->m_RampPath);
}

std::shared_ptr<JumpData> RampComponent::GetJumpToTrackJumpData(Ref<Tile> tile, eJumpType jumpType) const
{
    const Ref<CustomTrackPath> path = FlatPath(jumpType);
    const Ref<SceneObject> end = path->EndAnchor() ? path->EndAnchor()->AnchorPosition() : nullptr;
    // Needs a piece with a TrackPieceComponent, which GetJumpData has checked. If no path fits,
    // the landing path is empty and MakePlan marks the plan as a crash.
    return MakePlan(
        *tile, path,
        tile->SnappedObject()->GetGridComponent<TrackPieceComponent>()->GetBestOrientedPath(m_JumpDirection, end, MOST_LANDING_DISTANCE));
}

std::shared_ptr<JumpData> RampComponent::MakePlan(const Tile& tile, Ref<CustomTrackPath> path, Ref<TrackPath> landingPath) const
{
    const auto plan = std::make_shared<JumpData>();
    plan->m_LandingGridObject = tile.SnappedObject();
    // Asked of the piece and not taken from the tile that was hit, because OnTrainEndJump compares
    // with the piece's own tile as well.
    const Ref<Tile> place = plan->m_LandingGridObject->AssociatedTile();
    plan->m_InitialLandingTileIndex = place ? place->TileIndex() : -1;
    plan->m_JumpPath = path;
    plan->m_LandingPath = landingPath;
    plan->m_IsCrashing = !landingPath;
    // A path as long as m_SmallJumpRamp gives 1, one twice as long gives 2.
    plan->m_LengthRatioComparedToSingleJump = path->Length() / m_SmallJumpRamp->Length();
    return plan;
}

std::shared_ptr<JumpData> RampComponent::GetDefaultJumpData(eJumpType jumpType) const
{
    const auto plan = std::make_shared<JumpData>();
    plan->m_JumpPath = FlatPath(jumpType);
    // This alone makes OnTrainEndJump crash the car, so no landing piece or path is needed.
    plan->m_IsCrashing = true;
    return plan;
}

Ref<CustomTrackPath> RampComponent::FlatPath(eJumpType jumpType) const
{
    return jumpType == eJumpType::BIG ? m_BigJumpFlat : m_SmallJumpFlat;
}

// The landing

void RampComponent::OnTrainEndJump(Ref<BasicTrain> train)
{
    // The callback was meant for this one flight.
    train->SetOnArrivedAtPathEnd({});
    const auto found = m_TrainDatas.find(train);
    if (found == m_TrainDatas.end())
        return train->CrashTrain();
    // The local pointer keeps the plan alive when its entry is erased.
    const std::shared_ptr<JumpData> plan = found->second;
    m_TrainDatas.erase(found);

    // What it was to land on may have been carried away meanwhile.
    const Ref<Tile> tile = plan->m_LandingGridObject ? plan->m_LandingGridObject->AssociatedTile() : nullptr;
    // A piece that was on tile 12 at the launch and is on 13 now isn't where the car comes down,
    // so the car crashes. The same goes for one that is on no tile.
    if (plan->m_IsCrashing || !plan->m_LandingPath || !tile || tile->TileIndex() != plan->m_InitialLandingTileIndex)
        return train->CrashTrain();
    if (train->IsDriver())
    {
        // Has to come before CheckLanding, which reads the piece from the driver's current path.
        // Cars that aren't drivers are only given the path.
        train->InitPosition(plan->m_LandingPath, train->Owner()->Position());
        CheckLanding(train, plan->m_LandingOnFlat);
    }
    else
        train->SetLandingPath(plan->m_LandingPath);
    train->OnJumpLanding();
    Tell(train, Events::JUMP_END_TRIGGER);
}

void RampComponent::TriggerTrainCrash(Ref<BasicTrain> train) { train->CrashTrain(); }

void RampComponent::CheckLanding(Ref<BasicTrain> driver, bool hasLandedOnFlat)
{
    // It comes down between two tiles, so only its track tells where.
    const Ref<GridObject> snapped = driver->CurrentTrackPath()->Owner()->GetAbove<GridObject>();
    if (!snapped || !m_AssociatedGridObject)
        return;
    const bool isRamp = bool(snapped->GetGridComponent<RampComponent>());
    const bool isSameRamp = isRamp && snapped->ObjectID() == GetGridObject()->ObjectID();
    const bool isDifficult = isRamp ? hasLandedOnFlat : TrackPieceCatalogue::IsComplexStunt(snapped);
    // The wagons are lost on a ramp with the same ObjectID as this one, or on a stunt that is
    // difficult. For another ramp that means a flat landing; for other pieces IsComplexStunt
    // decides.
    if (!isSameRamp && !(snapped->GridObjectType() == eGridObjectType::STUNT && isDifficult))
        return;

    const Ref<PhysicsComponent> driverPhysics = driver->PhysicComponent();
    // Goes from the last wagon forward to the driver, which is spared. The next one is read before
    // CrashTrain, so the way forward doesn't depend on what a crash does to the coupling.
    for (Ref<BasicTrain> wagon = driver->GetLastTrain(); wagon && wagon != driver;)
    {
        const Ref<TrainCoupler> coupler = wagon->FrontTrainCoupler();
        const Ref<BasicTrain> next = coupler ? coupler->GetAttachedTrain() : nullptr;
        // Those that tumble away don't bump into their engine.
        const Ref<PhysicsComponent> physics = wagon->PhysicComponent();
        if (physics && driverPhysics)
        {
            // Entered on both sides, so that neither of the two reacts to the other.
            driverPhysics->PhysicsBehaviour().AddToExclusionList(physics->PhysicsTriggerBoxCollider());
            physics->PhysicsBehaviour().AddToExclusionList(driverPhysics->PhysicsTriggerBoxCollider());
        }
        wagon->CrashTrain();
        if (physics)
            physics->StartExlcusionListClearTimer();
        wagon = next;
    }
    // Started once, after all wagons are on the driver's list.
    if (driverPhysics)
        driverPhysics->StartExlcusionListClearTimer();
}
}
