/*
 * Carries a showcase from opening to closing, whatever is shown. StartShowcase starts Run, which
 * waits for Showcase; that routine opens the scene and then loops, turning the object slowly or
 * leaving it to the finger. The swipe handlers turn the object directly and leave flags and
 * momentum for the loop to read. The button, the back key and StopShowcase all lead to OnTap,
 * which stops the routine and clears the flag shared by all showcases.
 */
#include "game/collection/showcases/CollectionShowcase.h"

#include "audio/PlaySound.h"
#include "engine/physics/Collider.h"
#include "engine/tween/Motions.h"
#include "game/builder/hints/AnimatedHandPathHint.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/tables/RunData.h"
#include "game/collection/showcases/ShowcaseManager.h"
#include "game/grid/pieces/Surroundings.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(CollectionShowcase, m_SpawningParticleSystem, m_Fader, m_Button, m_ButtonCollider, m_SwipeHint, m_ShowcaseLight,
              m_SwipeSpeedFactor, m_MomentumDeceleration, m_MomentumMin, m_MomentumMax, &CollectionShowcase::OnSwipeMove,
              &CollectionShowcase::OnSwipe)

PerRun<bool> CollectionShowcase::s_IsShowcasing;

namespace
{
constexpr const char *SWIPE_HINT = "COLLECTION_SHOWCASE_HINT_SWIPE", *LEAVE_HINT = "COLLECTION_SHOWCASE_HINT_LEAVE";

// Of this frame. Momentum is so many degrees in each of them.
float Sixtieths() { return std::max(60 * FrameTime(), 0.01f); }
}

void CollectionShowcase::OnCreate()
{
    m_Button->ButtonFiredResponse.AddOnce(this, &CollectionShowcase::OnTap);
    m_ShowcaseLight->Owner()->SetActive(false);
    m_Button->Owner()->SetActive(false);
    m_ButtonCollider->SetEnabled(false);
    // The colour set beforehand is the fade's goal, so it is read before ShowFader changes it.
    m_InitialFaderColor = m_Fader->OwnMaterial()->GetColour();
}

void CollectionShowcase::OnDestroy()
{
    // DestroySpawnedObject raises this event, so the listeners are let go first and hear nothing
    // of the destruction.
    m_OnShowCaseDone.Clear();
    DestroySpawnedObject();
}

// While it is open

void CollectionShowcase::StartShowcase(Ref<SceneObject> spawnedObject)
{
    m_IsRunning = true;
    m_ShowcaseRoutine = Start(Run(spawnedObject));
}

Routine CollectionShowcase::Run(Ref<SceneObject> spawnedObject)
{
    co_yield Showcase(spawnedObject);
    m_IsRunning = false;
}

void CollectionShowcase::BeginShowcase()
{
    *s_IsShowcasing = true;
    FlowManager::HoldBackKey("showcase", this, Bind(this, &CollectionShowcase::OnTap));
    ShowCloseButton();
    ShowcaseManager::Instance()->OnShowCaseStart();
    m_ShowcaseLight->Owner()->SetActive(true);
    m_FaderRoutine = Start(ShowFader());
    m_SwipeHintTime = m_LeaveHintTime = 0;
    // The last one may have gone under a finger.
    m_IsSwiping = m_WasSwiping = false;
    m_Momentum = 0;
}

void CollectionShowcase::ShowCloseButton()
{
    constexpr float DURATION = 0.5f;
    const Ref<SceneObject> button = m_Button->Owner();
    button->SetActive(true);
    button->SetLocalScale({});
    // The button can be hit only once it has reached full size, half a second in; the back key
    // closes from the start.
    ScaleTo(button, 1, DURATION).Ease(eEase::OUT_BOUNCE).OnComplete([collider = m_ButtonCollider] { collider->SetEnabled(true); });
}

Routine CollectionShowcase::Showcase(Ref<SceneObject>)
{
    constexpr float BREAK = 1;
    BeginShowcase();
    bool isFirstPass = true;
    while (*s_IsShowcasing)
    {
        CountToLeaveHint();
        *Global::VOData::COLLECTION_SHELF_ITEM_TAPPED = true;
        if (m_IsSwiping)
            m_SwipeHintTime = 0;
        else
        {
            if (m_WasSwiping)
            {
                // After the finger is lifted the object first turns on until its momentum is
                // spent, rests a second, and then goes back to the slow spin.
                co_yield ExhaustSwipeMomentum();
                co_yield PausableWaitForSeconds(BREAK);
                m_WasSwiping = false;
            }
            if (std::exchange(isFirstPass, false))
                co_yield PausableWaitForSeconds(BREAK);
            Spin();
        }
        co_yield WaitIfPaused();
    }
}

Routine CollectionShowcase::ShowFader()
{
    constexpr float DURATION = 0.5f;
    const Ref<Material> fader = m_Fader->OwnMaterial();
    m_Fader->Owner()->SetActive(true);
    for (float time = 0; time < DURATION; time += FrameTime())
    {
        fader->SetColour(Lerp(m_InitialFaderColor.WithAlpha(0), m_InitialFaderColor, time / DURATION));
        co_yield WaitIfPaused();
    }
}

void CollectionShowcase::CountToLeaveHint()
{
    // Time is added only in passes of the loop, so momentum and breaks do not count. While another
    // line is spoken the hint waits and comes once there is silence; then the 30 seconds start
    // anew.
    m_LeaveHintTime += FrameTime();
    if (m_LeaveHintTime <= LEAVE_HINT_TIME || VOController::IsPlaying())
        return;
    VOController::PlayVoiceOver(LEAVE_HINT);
    m_LeaveHintTime = 0;
    PunchScale(m_Button->Owner(), {0.5f, 0.5f, 0}, 2, 3, 0.5f);
}

void CollectionShowcase::Spin()
{
    RotateShowcasedObject(ROTATION_SPEED * FrameTime());
    // Counts spinning without a finger, as the loop sets it back to 0 during a swipe. After 5
    // seconds the hint plays, and the flag keeps it from playing again.
    m_SwipeHintTime += FrameTime();
    if (m_SwipeHintTime < SWIPE_HINT_TIME || *Global::VOData::COLLECTION_SWIPE_HINT_PLAYED || VOController::IsPlaying())
        return;
    VOController::PlayVoiceOver(SWIPE_HINT);
    *Global::VOData::COLLECTION_SWIPE_HINT_PLAYED = true;
    m_SwipeHintTime = 0;
    if (m_SwipeHint)
        m_SwipeHint->StartRightHint();
}

void CollectionShowcase::StopSwipeHint() const
{
    if (m_SwipeHint && m_SwipeHint->IsStarted())
        m_SwipeHint->StopHint();
}

void CollectionShowcase::PlayParticleSystem()
{
    m_SpawningParticleSystem->StopAndClear();
    m_SpawningParticleSystem->Play();
    PlaySound("QVBX_PO_SmokePuff");
}

void CollectionShowcase::PlayShowcaseVO(const std::string& itemId)
{
    if (!VOController::IsPlaying())
        VOController::PlayGridObjectName(itemId);
}

// Under a finger

void CollectionShowcase::OnSwipeMove(Vector2 way)
{
    constexpr float LEAST_CHANGE = 5;
    if (!IsShowcasing())
        return;
    m_IsSwiping = true;
    m_WasSwiping = false;
    StopSwipeHint();
    // At 60 frames a second, 20 across gives a turn of 7 and a momentum of 7; at 30 frames the
    // same move gives 3.5, since it took two sixtieths. From rest, 7 is more than 5 away and is
    // taken, 3.5 is not. With the default factor of 5 a turn of 7 rotates the object by -35.
    const float turn = way.x * SHOWCASE_VECTOR_REDUCTION_FACTOR;
    if (const float momentum = turn / Sixtieths(); std::abs(m_Momentum - momentum) > LEAST_CHANGE)
        m_Momentum = std::clamp(momentum, m_MomentumMin, m_MomentumMax);
    RotateShowcasedObject(-turn * m_SwipeSpeedFactor);
}

void CollectionShowcase::OnSwipe(Vector2)
{
    if (!IsShowcasing())
        return;
    m_IsSwiping = false;
    m_WasSwiping = true;
}

Routine CollectionShowcase::ExhaustSwipeMomentum()
{
    constexpr float LEAST = 3;
    while (std::abs(m_Momentum) > LEAST && !m_IsSwiping)
    {
        RotateShowcasedObject(-m_Momentum * m_SwipeSpeedFactor * Sixtieths());
        // Taken off towards zero, whichever way it turns. With the defaults a momentum of 7 comes
        // down to 3 after about 8 seconds, unless a new finger ends it sooner.
        m_Momentum -= std::copysign(m_MomentumDeceleration * FrameTime(), m_Momentum);
        co_yield WaitIfPaused();
    }
    m_Momentum = 0;
}

// Its end

void CollectionShowcase::OnTap()
{
    GiveBackKeyBack();
    if (!ShowcaseManager::IsInstanceNull())
        ShowcaseManager::Instance()->OnShowcaseStopped();
    if (m_IsRunning)
    {
        // The routine has to stop first, or its loop would go on with a showcase that is being
        // taken down.
        m_ShowcaseRoutine.Stop();
        StopShowcaseRoutine();
    }
    m_Button->Owner()->SetActive(false);
    m_ButtonCollider->SetEnabled(false);
    *s_IsShowcasing = false;
}

void CollectionShowcase::GiveBackKeyBack()
{
    FlowManager::ReleaseBackKey("showcase");
    // The tutorial's prize has no collection to lead back to. It is gone when the game goes on.
    if (IsTutorialStepActive())
        FlowManager::HoldBackKey("prize", this, GenericFunctions::TriggerApplicationClose);
}

void CollectionShowcase::StopShowcaseRoutine()
{
    // Nobody is to hear that it has ended and still find it open.
    m_IsRunning = false;
    m_FaderRoutine.Stop();
    StopSwipeHint();
    // Only the two hints are cut off; the name of the item may be spoken to its end.
    if (const std::string& line = VOController::CurrentVoiceOver(); VOController::IsPlaying() && (line == SWIPE_HINT || line == LEAVE_HINT))
        VOController::StopCurrentVoiceOver();
    m_OnShowCaseDone.Raise();
    PlayParticleSystem();
    m_ShowcaseLight->Owner()->SetActive(false);
    m_Fader->Owner()->SetActive(false);
}

void CollectionShowcase::DestroySpawnedObject()
{
    // Raised here as well, because a showcase that ends by itself does not pass through
    // StopShowcaseRoutine.
    m_OnShowCaseDone.Raise();
    m_IsSwiping = false;
}
}
