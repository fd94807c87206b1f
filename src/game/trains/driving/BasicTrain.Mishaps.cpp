/*
 * Takes a car off the track when something goes wrong. A crash first stops the car and then looks
 * at the tile below: with a track piece there it spreads to the cars behind, otherwise the car
 * falls and merely uncouples. The sound, the event for the controller and the driver's words
 * follow. LoseTrack is the lighter way out, which drops the car without any of these.
 */
#include "game/trains/driving/BasicTrain.h"

#include "audio/PlaySound.h"
#include "core/extensions/ListExtensions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Tile.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"

// What can go wrong.

namespace game
{
namespace
{
using TrainEvents = Global::EventData::TrainEvents;

void SayIfNoEngineIsLeft(const TrainController& trains)
{
    if (!trains.EnginesOnTrackIds().empty())
        return;
    // The whole explanation once is enough.
    const bool isKnown = VOController::HasNoMoreTrainBPlayedThisSession();
    // Set only after it was read, so the long sequence plays the first time and the short line
    // from then on.
    VOController::SetHasNoMoreTrainBPlayedThisSession(true);
    VOController::PlayVoiceOver(isKnown ? "DRIVER_NO_MORE_ENGINE_A" : "DRIVER_NO_MORE_ENGINE_SEQUENCE");
}
}

// Off the track

void BasicTrain::LoseTrack()
{
    // Uncoupled first, while there is still a speed to hand to the cars behind;
    // DetachFromTrackPath stops it.
    DetachFromTrain();
    DetachFromTrackPath();
    DeactivateAllVFX();
    m_PhysicComponent->TriggerSpecialPhysicsBehaviour(TrainEvents::FALL_TRIGGER);
}

// Crashes

void BasicTrain::CrashTrain()
{
    // One that lies there already has done all that.
    if (IsWreck())
        return;
    StopAll();
    const Ref<Tile> tile = TileBelow();
    if (TrackPieceComponent::On(tile))
        CrashBesideTrack();
    else
        FallOff();
    PlayCrashSound(tile);
    const Ref<TrainController> controller = GetController();
    if (!controller)
        return;
    controller->m_OnTrainCrashed.Raise(this);
    // Comes last, as StopAll has had the car removed from the controller by now.
    SayIfNoEngineIsLeft(*controller);
}

void BasicTrain::StopAll()
{
    m_StuckCheck.StartAnew();
    m_TrainIsMoving = false;
    DetachFromTrackPath();
    DeactivateAllVFX();
    // Has to follow DeactivateAllVFX, or the crash effect would go out with the others.
    Switch({eTrainVFXType::CRASH_TRAIN}, true);
    DisappearSoon();
}

void BasicTrain::CrashBesideTrack()
{
    m_CurrentTrainState = eTrainState::CRASHED;
    // Leaving the path in StopAll has switched it off.
    if (m_TrainCollider)
        m_TrainCollider->SetEnabled(true);
    if (m_PhysicComponent)
        m_PhysicComponent->TriggerSpecialPhysicsBehaviour(TrainEvents::CRASH_TRIGGER);
    CrashChildren();
}

void BasicTrain::FallOff()
{
    DetachFromTrain();
    if (m_PhysicComponent)
        m_PhysicComponent->TriggerSpecialPhysicsBehaviour(TrainEvents::FALL_TRIGGER);
}

void BasicTrain::CrashChildren()
{
    // Comes before the link is cut, as the way to the rear car leads through it. In A-B-C a crash
    // of B takes C along, while A is merely uncoupled. C is done with its own sound and event
    // before B gets to them.
    if (const Ref<BasicTrain> rear = RearTrain())
        rear->CrashTrain();
    DetachFromTrain();
}

void BasicTrain::PlayCrashSound(Ref<Tile> tile)
{
    static const std::vector<std::string> CRASH_ON_GROUND_SFXS{"QVBX_Nav_Crash_1", "QVBX_Nav_Crash_2", "QVBX_Nav_Crash_3"};

    const Ref<GridObject> piece = tile ? tile->SnappedObject() : nullptr;
    const Ref<TerrainComponent> terrain = piece ? piece->GetTerrainComponent() : nullptr;
    // The car's own clip wins, and the name serves cars that have none.
    const auto play = [this](Ref<AudioClip> clip, const char* name) { clip ? PlaySoundAt(this, clip) : PlaySoundAt(this, name); };
    if (!terrain)
        PlaySoundAt(this, "QVBX_Builder_TileFall");
    else if (terrain->TerrainType() == eTerrainType::WATER || terrain->TerrainType() == eTerrainType::BEACH_WATER)
        play(m_WaterCrashClip, "QVBX_Nav_CrashWater");
    else if (terrain->TerrainType() == eTerrainType::LAVA)
        play(m_LavaCrashClip, "QVBX_Nav_CrashLava");
    else if (!m_DefaultCrashClips.empty())
        PlaySoundAt(this, AnyOf(m_DefaultCrashClips));
    else
        PlaySoundAt(this, AnyOf(CRASH_ON_GROUND_SFXS));
}

void BasicTrain::DisappearSoon()
{
    if (IsWreck())
        return;
    if (const Ref<TrainController> controller = GetController())
        controller->RemoveTrain(this);
    m_Wreck.DisappearSoon(m_GridObject, m_TrainVFXController);
}
}
