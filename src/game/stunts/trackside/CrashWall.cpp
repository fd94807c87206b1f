/*
 * Runs a wall that breaks once and mends itself. The first car at the trigger sets m_isCrashed and
 * goes on to DoCrash, which throws the parts and starts the timer; the timer calls Reset, which
 * brings the parts back and clears the flag. Placing the piece calls Reset too, so that it begins
 * whole. DoCrash and Reset are virtual, and subclasses add their own visuals around them.
 */
#include "game/stunts/trackside/CrashWall.h"

#include "audio/PlaySound.h"
#include "core/extensions/DictionaryExtensions.h"
#include "engine/render/MeshRenderer.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Board.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/effects/PopUp.h"
#include "game/stunts/trackside/CrashWallObject.h"
#include "game/track/TrackPath.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
ENGINE_FIELDS(CrashWall, m_CrashWallType, m_ResetDelay, m_ResetOnTrainEnter, m_CrashObjects, m_Track, m_TrackEvent, m_TextureOnTrain,
              m_TrainVFXs, m_CrashParticles, m_Sound)

void CrashWall::OnStart()
{
    Super::OnStart();
    // The call is virtual, so a subclass's Reset runs. Its result can be dropped here, because a
    // Reset that has to wait starts the timer again itself.
    m_ResetTimer.m_OnDone = [this] { Reset(); };
    m_ResetTimer.m_IsHandlingPauseManager = true;
}

void CrashWall::OnFrame() { m_ResetTimer.Update(); }

void CrashWall::Initialize() { CallOnEachCar({m_TrackEvent}, &CrashWall::OnTrainEnter); }

void CrashWall::OnGridObjectPlaced(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectPlaced(gridHandler);
    Reset();
}

void CrashWall::CollectRenderers()
{
    Super::CollectRenderers();
    for (const Ref<CrashWallObject>& object : m_CrashObjects)
        for (const Ref<MeshRenderer>& part : object->Owner()->GetAllBelow<MeshRenderer>(true))
            m_AllRenderers.push_back(part);
}

std::vector<Ref<SceneObject>> CrashWall::VisibleParts() const
{
    std::vector<Ref<SceneObject>> parts = Super::VisibleParts();
    // The parent of the first part stands for all of them, which relies on the parts sharing one
    // parent.
    if (!m_CrashObjects.empty())
        parts.push_back(m_CrashObjects.front()->Owner()->Parent());
    return parts;
}

// Until the rest of it has come, its parts would be there in their real colours.
void CrashWall::SetGhostMode(bool ghostMode)
{
    if (ghostMode)
        for (const Ref<CrashWallObject>& object : m_CrashObjects)
            object->Owner()->SetActive(false);
    Super::SetGhostMode(ghostMode);
}

// Without them, a rhino would be bare track.
void CrashWall::ScalePunchGhostVisuals()
{
    PopUp(m_AutoLoadedVisuals);
    for (const Ref<CrashWallObject>& object : m_CrashObjects)
    {
        // SetGhostMode has switched the parts off, so they must be on again for the pop to be
        // seen.
        object->Owner()->SetActive(true);
        PopUp(object->Owner());
    }
}

// The first car breaks it, the others follow through the gap.
void CrashWall::OnTrainEnter(Ref<BasicTrain> train)
{
    if (train->CurrentState() == eTrainState::CRASHED)
        return;
    // Clears the flag for this car, so that it gets past the next check and breaks the wall anew.
    // Without this setting, later cars find the flag set and drive through.
    if (m_ResetOnTrainEnter)
        Reset();
    if (std::exchange(m_isCrashed, true))
        return;
    DoCrash(train);
    for (const eTrainVFXType effect : m_TrainVFXs)
        train->OnTrainEventStartVFX(effect);
    PlayTutorialLine();
}

void CrashWall::DoCrash(Ref<BasicTrain> train)
{
    Tell(train, Events::CRASH_WALL_TRIGGER, m_CrashWallType, m_TextureOnTrain);
    m_ResetTimer.Start(m_ResetDelay);

    // Read once from the car, so that particles and parts all fly the same way.
    const Vector3 direction = train->Owner()->Forward();
    for (const CrashParticles& particles : m_CrashParticles)
    {
        if (particles.m_UpdateDirection)
            particles.m_ParticlesContainer->SetForward(direction);
        if (particles.m_PlayOnCrash)
            particles.m_Particles->Play();
    }
    for (const Ref<CrashWallObject>& object : m_CrashObjects)
        object->PlayProjection(direction);
    if (!m_Sound.empty())
        PlaySoundAt(this, m_Sound);
}

void CrashWall::PlayTutorialLine()
{
    // The exchange must stay last: it marks the line as played, and is reached only if all other
    // conditions hold. Further up, it could use up the line without a word being heard.
    if (PlayState::Now().m_TutorialStep != eBuilderModeFTUXType::PLACE_STUNTS_TRAY ||
        GetGridObject()->ObjectID() != "PaintWorkshopVertical" || VOController::IsPlaying() ||
        std::exchange(*Global::VOData::FTUX_PAINT_BUCKET_VO_PLAYED, true))
        return;
    VOController::PlayVoiceOver("FTUX_CRASH_WALL");
}

bool CrashWall::Reset()
{
    const Ref<TrainController> trains = Board::PartOf<TrainController>(GetGridObject()->GetBoard());
    // Parts must not grow back around a train that is still inside. With a delay of 5 seconds and
    // a train that stays for 6.5, it tries at 5 and 6 and mends at 7. Meanwhile m_isCrashed stays
    // set, so cars that follow cause no second crash. A wall that resets for each car skips this
    // test, as there is always a car in it then.
    if (!m_ResetOnTrainEnter && trains && trains->IsTrainOnTrack(m_Track))
    {
        m_ResetTimer.Start(RETEST_RESET_TIME);
        return false;
    }
    m_isCrashed = false;
    for (const Ref<CrashWallObject>& object : m_CrashObjects)
        object->Respawn();
    for (const CrashParticles& particles : m_CrashParticles)
        if (particles.m_PlayOnRespawn)
            particles.m_Particles->Play();
    // Overrides bring back their own visuals only on true.
    return true;
}
}
