/*
 * Burns down a wick while a button is held, and then reports that the layout is to be deleted. A
 * press unrolls the wick, and only when that tween is done does OnFrame begin to add up
 * m_ButtonDownTime, from which the wick, the shake and the tiles' scale are all worked out. At
 * DESTRUCTION_DURATION the explosion plays, m_OnDeletionTriggered is called and the wick is reset.
 * Letting go earlier makes the time run back to 0, after which the wick coils up and is hidden.
 * Initialize has to run first, since it connects the button.
 */
#include "game/menu/view/BombDeletionBehaviour.h"

#include "audio/AudioManager.h"
#include "audio/PlaySound.h"
#include "core/maths/BezierPath.h"
#include "core/time/PauseManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Grid.h"
#include "game/grid/board/Tile.h"
#include "persistence/saving/UserPreferences.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(BombDeletionBehaviour, m_BombButton, m_BombWickContainer, m_BezierPath, m_PathObject, m_VisualRenderer,
              m_BombWickVisualContainer, m_SparklesParticleSystem, m_SparksParticleSystem, m_SmokeParticleSystem, m_ChuncksPaticleSystem,
              m_Bang)

namespace
{
constexpr const char *HOLD_SFX = "QVBX_MM_BombHold", *EXPLOSION_SFX = "QVBX_MM_SetExplodes";
// How much of the wick is left.
constexpr const char* SHADER_POSITION_RIGHT_VARIABLE_NAME = "_PositionRight";

void Call(const std::function<void()>& listener)
{
    // Calls a copy, so a listener that replaces or clears the member it is stored in doesn't
    // destroy itself while it runs.
    if (const auto call = listener)
        call();
}
}

void BombDeletionBehaviour::Initialize()
{
    m_BombButton->ButtonDownResponse.AddOnce(this, &BombDeletionBehaviour::OnButtonDown);
    // However a press ends, it arrives in OnButtonUp, which may therefore run more than once for
    // the same press.
    for (Event<>* const end : {&m_BombButton->ButtonUpResponse, &m_BombButton->ButtonFiredResponse, &m_BombButton->ButtonCancelResponse})
        end->AddOnce(this, &BombDeletionBehaviour::OnButtonUp);
    // Without a stored value the device counts as a weak one, with the weaker shake and no scaling
    // of the tiles.
    m_Quality = Benchmark::eBenchmarkQuality(UserPreferences::Load(Benchmark::ANDROID_QUALITY_KEY, int(Benchmark::eBenchmarkQuality::LOW)));
    ResetBombWick();
}

// The layout

Ref<BuilderMode> BombDeletionBehaviour::Layout() const { return ToolProvider::GetBuilderMode(m_BuilderModeId); }

void BombDeletionBehaviour::AssignBuilderMode(const std::string& builderModeId)
{
    // The id is kept even when no layout goes by it yet, since OnButtonDown looks it up again.
    m_BuilderModeId = builderModeId;
    if (const Ref<BuilderMode> layout = Layout())
        SetGridTransform(layout->Owner());
}

void BombDeletionBehaviour::SetGridTransform(Ref<SceneObject> gridTransform)
{
    m_GridContainer = gridTransform;
    // The place to which the grid returns after a shake, so it has to be read while the grid is at
    // rest.
    m_GridInitialLocalPosition = gridTransform->LocalPosition();
}

void BombDeletionBehaviour::RemoveGridTransform()
{
    // Comes first because putting the grid back needs both the container and the id that are
    // cleared below.
    ResetBombWick();
    m_GridContainer = {};
    m_BuilderModeId.clear();
}

// The finger

void BombDeletionBehaviour::OnButtonDown()
{
    if (std::exchange(m_ButtonDown, true))
        return;
    Call(m_OnDeletionTimerStarted);
    // Skipped while the grid still shakes from the last press, or its displaced position would be
    // taken for the place of rest.
    if (const Ref<BuilderMode> layout = Layout(); layout && m_GridShakeTweener.IsOver())
        SetGridTransform(layout->Owner());
    // A voice that is already speaking isn't interrupted. An id that contains the blueprint base
    // gets the line about resetting, any other the hint about deleting.
    if (!VOController::IsPlaying())
    {
        const bool isBlueprint = m_BuilderModeId.find(Global::Blueprints::BlueprintBaseID) != std::string::npos;
        VOController::PlayVoiceOver(isBlueprint ? "BLUEPRINT_BOOK_RESET" : "HINT_DELETE_SET");
    }
    ShowBombWick();
    PlaySound(HOLD_SFX);
}

void BombDeletionBehaviour::OnButtonUp()
{
    Call(m_OnDeletionTimerCancelled);
    // The time itself is left alone. OnFrame runs it down, so the shake and the scale ebb away
    // instead of jumping back.
    m_SetExplodeSFXPlayed = m_StartCounting = m_ButtonDown = false;
    // A wick that is still unrolling would start the count on completion, with no finger there.
    // One that coils back must be left to finish, because HideWick runs at its end.
    if (!m_CoilingBack)
        m_WickTween.Kill();
    for (const Ref<ParticleSystem>& particles : Particles())
        particles->Stop();
    AudioManager::Instance()->StopSFX(std::string(HOLD_SFX));
}

void BombDeletionBehaviour::OnFrame()
{
    if (PauseManager::IsPaused())
        return;
    if (m_StartCounting)
        Count();
    else if (m_ButtonDownTime > 0)
    {
        // Applies also while a new press is still unrolling the wick; the count then goes on from
        // what is left. The frame that reaches 0 still runs both updates below, which puts the
        // grid back.
        m_ButtonDownTime = std::max(m_ButtonDownTime - RETURN_TO_NORMAL_FACTOR * FrameTime(), 0.0f);
        MoveBombWick();
    }
    else
    {
        // m_CoilingBack keeps the coiling from being started afresh in each frame, and after it
        // HideWick makes the container inactive, which ends this case.
        if (!m_ButtonDown && !m_CoilingBack && m_BombWickContainer->IsActiveSelf())
            CoilBackWick();
        return;
    }
    UpdateGridContainerShake();
    UpdateGridObjectsScale();
}

void BombDeletionBehaviour::Count()
{
    m_ButtonDownTime += FrameTime();
    if (m_ButtonDownTime > DESTRUCTION_DURATION)
    {
        // Without a listener the count goes on, and this limit keeps the rest of the wick from
        // falling below 0.
        m_ButtonDownTime = DESTRUCTION_DURATION;
        if (m_OnDeletionTriggered)
        {
            // The cloud takes its place from the tiles, so it has to be set off before the
            // listener changes the board.
            Explode();
            Call(m_OnDeletionTriggered);
            return ResetBombWick();
        }
    }
    else if (m_ButtonDownTime > EXPLOSION_SOUND_TIME && !std::exchange(m_SetExplodeSFXPlayed, true))
    {
        // Happens once until OnButtonUp clears the flag that the condition has just set.
        AudioManager::Instance()->StopSFX(std::string(HOLD_SFX));
        PlaySound(EXPLOSION_SFX);
    }
    MoveBombWick();
}

// The cloud hides how one board becomes another.
void BombDeletionBehaviour::Explode()
{
    const Ref<BuilderMode> layout = Layout();
    if (!layout)
        return;
    const auto& tiles = layout->GetGrid()->TileList();
    // Halfway between the first and the last tile, so the list must not be empty.
    m_Bang->Owner()->SetPosition((tiles.front()->Owner()->Position() + tiles.back()->Owner()->Position()) / 2);
    m_Bang->Owner()->SetRotation(layout->Owner()->Rotation());
    m_Bang->Play();
}

// The wick

std::array<Ref<ParticleSystem>, 4> BombDeletionBehaviour::Particles() const
{
    return {m_SparklesParticleSystem, m_SparksParticleSystem, m_SmokeParticleSystem, m_ChuncksPaticleSystem};
}

void BombDeletionBehaviour::ShowBombWick()
{
    // A press may cut the coiling short. HideWick, which would have cleared the flag, then doesn't
    // run.
    m_CoilingBack = false;
    m_BombWickContainer->SetActive(true);
    m_WickTween.Kill();
    m_WickTween = ScaleTo(m_BombWickVisualContainer, Vector3{1, 1, 1}, BOMB_WICK_ANIMATION_DURATION)
                      .OnComplete(
                          [this]
                          {
                              // A tap shorter than the unrolling doesn't get this far, so it burns
                              // nothing.
                              m_StartCounting = true;
                              for (const Ref<ParticleSystem>& particles : Particles())
                                  particles->Play();
                          });
}

void BombDeletionBehaviour::CoilBackWick()
{
    m_CoilingBack = true;
    m_WickTween.Kill();
    // The steps run one after the other, so the way back takes twice BOMB_WICK_ANIMATION_DURATION.
    m_WickTween = Sequence()
                      .Append(ScaleTo(m_BombWickVisualContainer, BOMB_VISUALS_COIL_SCALE, BOMB_WICK_ANIMATION_DURATION))
                      .Append(ScaleTo(m_BombWickVisualContainer, eAlong::X, 0, BOMB_WICK_ANIMATION_DURATION))
                      .OnComplete(this, &BombDeletionBehaviour::HideWick);
}

void BombDeletionBehaviour::HideWick()
{
    m_CoilingBack = false;
    m_BombWickContainer->SetActive(false);
    // The scale from which ShowBombWick lets the wick grow next time.
    m_BombWickVisualContainer->SetLocalScale(BOMB_VISUALS_OFF_SCALE);
}

void BombDeletionBehaviour::MoveBombWick()
{
    // From 1 for a whole wick to 0 for a burnt one: after a quarter of the duration it is 0.75.
    // The path object and the shader get the same number, which keeps them together.
    const float left = 1 - m_ButtonDownTime / DESTRUCTION_DURATION;
    m_PathObject->SetPosition(m_BezierPath->GetPointOnPath(left, eSpace::WORLD));
    m_VisualRenderer->OwnMaterial()->SetNumber(SHADER_POSITION_RIGHT_VARIABLE_NAME, left);
}

void BombDeletionBehaviour::ResetBombWick()
{
    // A finger that is still there must not light the next one.
    if (m_ButtonDown)
        m_BombButton->CancelButton();
    // Has to be 0 before the two updates, which only then end the shake and bring the scale back
    // to 1.
    m_ButtonDownTime = 0;
    m_StartCounting = m_ButtonDown = false;
    UpdateGridContainerShake();
    UpdateGridObjectsScale();
    // MoveBombWick below asks the path for a point, so the points are worked out by then.
    if (!m_BezierPath->IsPreCalculated())
        m_BezierPath->PreCalculatePoints();
    m_WickTween.Kill();
    for (const Ref<ParticleSystem>& particles : Particles())
        particles->Stop();
    MoveBombWick();
    HideWick();
}

// What it does to the layout

// A new shake for each frame, since it grows; never further away than it shakes.
void BombDeletionBehaviour::UpdateGridContainerShake()
{
    // Read before Kill ends the tween. At a time of 0 the grid is put back only if it was shaking;
    // otherwise it stays where it is.
    const bool wasShaking = !m_GridShakeTweener.IsOver();
    m_GridShakeTweener.Kill();
    if (!m_GridContainer)
        return;
    if (m_ButtonDownTime > 0)
    {
        const bool isWeak = m_Quality == Benchmark::eBenchmarkQuality::LOW;
        // Grows in step with the time: halfway through, the shake has half its strength.
        const Vector3 strength = (isWeak ? GRID_SHAKE_INTENSITY_LOW_END : GRID_SHAKE_INTENSITY) * (m_ButtonDownTime / DESTRUCTION_DURATION);
        m_GridShakeTweener = ShakeMove(m_GridContainer, strength, 1).Forever();
        if (Vector3::Distance(m_GridContainer->LocalPosition(), m_GridInitialLocalPosition) > GRID_SHAKE_INTENSITY.Length())
            m_GridContainer->SetLocalPosition(m_GridInitialLocalPosition);
    }
    else if (wasShaking)
        m_GridContainer->SetLocalPosition(m_GridInitialLocalPosition);
}

void BombDeletionBehaviour::UpdateGridObjectsScale()
{
    const Ref<BuilderMode> layout = m_BuilderModeId.empty() ? Ref<BuilderMode>() : Layout();
    // Measured against MAX_SCALE_DURATION, not against the time to the explosion: half of it gives
    // 0.5, and a time of 0 gives the full scale of 1.
    if (layout && m_Quality != Benchmark::eBenchmarkQuality::LOW)
        layout->UpdateScale(1 - m_ButtonDownTime / MAX_SCALE_DURATION);
}

void BombDeletionBehaviour::OnDestroy()
{
    // The shake repeats without end, and the wick's completion uses this object, so neither may
    // outlive it.
    m_GridShakeTweener.Kill();
    m_WickTween.Kill();
}
}
