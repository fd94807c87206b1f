/*
 * Turns notifications from the track and from other trains into what a car does. OnNotify looks up
 * the key in a table, whose answers turn, couple, boost, start or end stunts and switch effects. A
 * stunt lies between StartAction and EndAction, which share m_CurrentTrainState and
 * m_CurrentActionType with the coupling code. Animations, sparks and sounds run beside that state
 * and are timed by the speed of the driver, so they may start later or stop earlier than the stunt
 * itself.
 */
#include "game/trains/driving/BasicTrain.h"

#include "audio/AudioManager.h"
#include "core/time/StoppableRoutine.h"
#include "engine/base/Random.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/grid/pieces/GridObjectComponent.h"
#include "game/trains/looks/TrainAnimationController.h"

// What events along the track make a car do.

namespace game
{
namespace
{
using Effect = eTrainVFXType;
using TrackEvents = Global::EventData::TrackEvents;
using TrainEvents = Global::EventData::TrainEvents;
using LoopSFX3DNames = Global::SFXData::LoopSFX3DNames;
}

void BasicTrain::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    // Arguments of another type, or without a key, concern the base class alone.
    if (!news || news->Key.empty())
        return;

    using Answer = void (*)(BasicTrain&, const sNotification&);
    // Built once and shared by all cars, so the answers capture nothing and get the car passed in.
    // The keys are views, and the constants behind them must outlive the table. A key without an
    // entry is ignored.
    static const std::unordered_map<std::string_view, Answer> ANSWERS{
        {TrackEvents::BUMPER_TRIGGER, [](BasicTrain& car, const sNotification& news) { car.GetFrontTrain()->TurnAround(news.Key); }},
        {TrainEvents::FACEOFF_EVENT,
         [](BasicTrain& car, const sNotification& news) { car.m_Turn.MeetHeadOn(news.Get<Ref<BasicTrain>>(0).value_or(nullptr)); }},
        {TrainEvents::ATTACH_TRAIN_EVENT,
         [](BasicTrain& car, const sNotification& news) { car.AttachTrain(news.Get<Ref<BasicTrain>>(0).value()); }},
        {TrackEvents::STATION_TRIGGER, [](BasicTrain& car, const sNotification& news) { car.PassStation(news); }},

        {TrackEvents::SPEED_BOOST_TRIGGER, [](BasicTrain& car, const sNotification& news) { car.m_Boosts.Take(news); }},
        {TrackEvents::WARPSPACE_GATE_BOOSTER_START, [](BasicTrain& car, const sNotification&) { car.m_Boosts.ActivateWarpspaceMode(); }},
        {TrackEvents::WARPSPACE_GATE_BOOSTER_END,
         [](BasicTrain& car, const sNotification& news)
         {
             car.m_Boosts.Take(news);
             car.m_Boosts.DeactivateWarpspaceMode();
         }},

        {TrackEvents::JUMP_TRIGGER, [](BasicTrain& car, const sNotification&) { car.OnJumpStart(); }},
        {TrackEvents::SPIN_TRIGGER, [](BasicTrain& car, const sNotification&) { car.StartAction(eActionType::SPIN); }},
        {TrackEvents::SPIN_UPWARD_TRIGGER, [](BasicTrain& car, const sNotification&) { car.StartAction(eActionType::SPIN_UPWARD); }},
        {TrackEvents::WHIRLPOOL_TUBE_START_TRIGGER,
         [](BasicTrain& car, const sNotification&) { car.StartAction(eActionType::WHIRLPOOL_TUBE); }},
        {TrackEvents::SKYSCRAPER_TRIGGER, [](BasicTrain& car, const sNotification&) { car.StartAction(eActionType::SKYSCRAPER); }},
        {TrackEvents::GRIND_TRIGGER,
         [](BasicTrain& car, const sNotification& news)
         {
             // Without a name there is no grind at all, since the name chooses the sound.
             if (const auto name = news.Get<std::string>(0))
                 car.OnGrindStart(*name);
         }},

        {TrackEvents::JUMP_END_TRIGGER, [](BasicTrain& car, const sNotification&) { car.EndAction(); }},
        {TrackEvents::SPIN_END_TRIGGER, [](BasicTrain& car, const sNotification&) { car.EndAction(); }},
        {TrackEvents::SPIN_UPWARD_END_TRIGGER, [](BasicTrain& car, const sNotification&) { car.EndAction(); }},
        {TrackEvents::WHIRLPOOL_TUBE_END_TRIGGER, [](BasicTrain& car, const sNotification&) { car.EndAction(); }},
        {TrackEvents::SKYSCRAPER_END_TRIGGER, [](BasicTrain& car, const sNotification&) { car.EndAction(); }},
        {TrackEvents::GRIND_END_TRIGGER, [](BasicTrain& car, const sNotification&) { car.EndAction(); }},
        {TrackEvents::GRIND_ANIM_END_TRIGGER, [](BasicTrain& car, const sNotification&) { car.StopGrindAnim(); }},

        {TrackEvents::SNOW_TRIGGER,
         [](BasicTrain& car, const sNotification&) { car.Switch({Effect::LEFT_SNOW, Effect::RIGHT_SNOW}, true); }},
        {TrackEvents::SNOW_END_TRIGGER,
         [](BasicTrain& car, const sNotification&) { car.Switch({Effect::LEFT_SNOW, Effect::RIGHT_SNOW}, false); }},
        {TrackEvents::WATER_TRIGGER,
         [](BasicTrain& car, const sNotification&) { car.Switch({Effect::LEFT_WATER, Effect::RIGHT_WATER}, true); }},
        {TrackEvents::WATER_END_TRIGGER,
         [](BasicTrain& car, const sNotification&) { car.Switch({Effect::LEFT_WATER, Effect::RIGHT_WATER}, false); }},
    };
    if (const auto answer = ANSWERS.find(news->Key); answer != ANSWERS.end())
        answer->second(*this, *news);
}

// Stunts

void BasicTrain::StartAction(eActionType type)
{
    // One that tumbles beside the track may roll over a marker, and a loose wagon may stand on it.
    if (!CurrentTrackPath() || !HasEngines())
        return;
    // The tower has a speed of its own.
    if (type == eActionType::SKYSCRAPER)
    {
        // The boosts go first, so that the speed factor is worked out without them. EndAction
        // takes SetOnlyTrackCounts back.
        m_Boosts.ClearSpeedBoosts();
        UpdateSpeedFactor();
        m_Speed.SetOnlyTrackCounts(true);
    }
    // As long as this state lasts, AttachTrain takes no car behind this one.
    SetState(eTrainState::ACTION, false);
    m_CurrentActionType = type;
}

// One that has crashed, turned or was taken meanwhile stays as it is.
void BasicTrain::EndAction()
{
    if (m_CurrentTrainState != eTrainState::ACTION)
        return;
    // StartAction sets this for the tower alone, but it is cleared after any stunt: the end
    // triggers all come here without saying which stunt they end.
    m_Speed.SetOnlyTrackCounts(false);
    SetState(eTrainState::DRIVING, false);
    m_CurrentActionType = eActionType::NONE;
}

float BasicTrain::AnimationSpeed()
{
    // Animations of a train that hardly moves would never end.
    constexpr float LOWEST = 0.1f;
    // The driver's factor counts for the whole train. Callers divide by the result: a factor of 2
    // halves a duration, and a factor of 0 makes it 10 times as long instead of dividing by zero.
    return std::max(GetFrontTrain()->m_Speed.Factor(), LOWEST);
}

// Marks the stunt only. The animation waits for Jump, which brings the plan of the flight.
void BasicTrain::OnJumpStart() { StartAction(eActionType::JUMP); }

void BasicTrain::Jump(std::shared_ptr<const JumpData> plan)
{
    // One that was put down on the slope has not passed its foot.
    if (m_CurrentActionType != eActionType::JUMP)
        OnJumpStart();
    if (!m_TrainAnimationController)
        return;
    struct sStunt
    {
        // The highest chance that still picks this stunt.
        float m_UpTo;
        eTrainAnimationId m_Id;
    };
    // The first bound that isn't below the chance wins: 0.4 is past 0.15 and 0.35, so it picks the
    // backflip. The shares are 15, 20, 20, 20 and 25 percent. Bounds must rise, and the last has
    // to stay 1, or a high chance would find no entry and the result of find_if could not be
    // dereferenced.
    static constexpr sStunt STUNTS[] = {{0.15f, eTrainAnimationId::JUMP_NOTHING},
                                        {0.35f, eTrainAnimationId::JUMP_BARREL_ROLL},
                                        {0.55f, eTrainAnimationId::JUMP_BACKFLIP},
                                        {0.75f, eTrainAnimationId::JUMP_FRONTFLIP},
                                        {1, eTrainAnimationId::JUMP_360}};
    // One without a place to land has no length.
    const float ratio = plan->m_LengthRatioComparedToSingleJump, delay = 1 / AnimationSpeed(), duration = ratio > 0 ? delay * ratio : delay;
    // With a speed factor of 2 and a length ratio of 1.5, delay is 0.5 and duration 0.75: a longer
    // flight stretches the animation, but not the wait before it. A landing on the flat leaves
    // nothing to chance and adds a tilt instead.
    if (plan->m_LandingOnFlat)
        return m_TrainAnimationController->PlayAnimation(
            eTrainAnimationId::JUMP_NOTHING,
            {.m_DurationMultiplier = duration, .m_DelayDurationMultiplier = delay, .m_AdditionnalRotation = {-55, 0, 0}});
    const float chance = GlobalRandom().Float();
    const sStunt& stunt = *std::ranges::find_if(STUNTS, [&](const sStunt& each) { return chance <= each.m_UpTo; });
    m_TrainAnimationController->PlayAnimation(stunt.m_Id, {.m_DurationMultiplier = duration, .m_DelayDurationMultiplier = delay});
}

void BasicTrain::OnJumpLanding()
{
    // The stunt isn't over with the landing. State and type stay until JUMP_END_TRIGGER brings
    // EndAction.
    Switch({Effect::LEFT_LANDING_SPARKS, Effect::RIGHT_LANDING_SPARKS}, true);
    Animate(m_Speed.Factor() > 0 ? eTrainAnimationId::DRIVING : eTrainAnimationId::IDLE);
}

void BasicTrain::OnGrindStart(const std::string& grindName)
{
    StartAction(eActionType::GRIND);
    // StartAction refuses a car that is off the track or has no engines, and then the routine must
    // not run.
    if (m_CurrentActionType == eActionType::GRIND)
        StartStoppableRoutine(this, Grind(grindName));
}

// The name is taken by value, as the routine goes on after the caller's string is gone.
Routine BasicTrain::Grind(std::string grindName)
{
    if (m_TrainAnimationController)
    {
        const float duration = 1 / AnimationSpeed();
        m_TrainAnimationController->PlayAnimation(eTrainAnimationId::GRIND_LEFT, {duration, duration});
        // The sparks come when it leans on the rail.
        if (const Ref<TrainAnimationData> data = m_TrainAnimationController->GetAnimationData(eTrainAnimationId::GRIND_LEFT))
            co_yield PausableWaitForSeconds(duration * data->m_RotationDelay);
    }
    // The grind may have ended during the wait, for instance by a crash, which sets the type to
    // NONE. Sparks and sound begun now would come after the stunt.
    if (m_CurrentActionType != eActionType::GRIND)
        co_return;
    Switch({Effect::LEFT_SKID_SPARKS, Effect::RIGHT_SKID_SPARKS}, true);
    if (AudioManager::IsInstanceNull())
        co_return;
    // The search minds capitals and finds the word anywhere in the name: DinoRail gives
    // QVBX_Nav_DinoGrind_START, and a name without it QVBX_Nav_RailGrind_START.
    const std::string clip = grindName.find("Dino") == std::string::npos ? "QVBX_Nav_RailGrind_" : "QVBX_Nav_DinoGrind_";
    // Started for this car under GRIND_RAILS_SFX, the same pair by which StopGrindAnim stops it.
    AudioManager::Instance()->Play3DLoopingSFXUnderTransform(this, Owner(), {clip + "START", clip + "LOOP", clip + "END"},
                                                             LoopSFX3DNames::GRIND_RAILS_SFX,
                                                             Global::SFXData::AudioSourceDatas::TRAIN_STUNTS_AUDIO_SOURCE_DATA);
}

void BasicTrain::StopGrindAnim()
{
    // Ends the looks and the sound, but not the stunt: state and type change in EndAction, which
    // has a trigger of its own.
    Switch({Effect::LEFT_SKID_SPARKS, Effect::RIGHT_SKID_SPARKS}, false);
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->StopLooping3DSFX(LoopSFX3DNames::GRIND_RAILS_SFX, this);
    if (m_TrainAnimationController)
        m_TrainAnimationController->PlayAnimation(eTrainAnimationId::GRIND_END, {1 / AnimationSpeed(), 1 / AnimationSpeed()});
}

// The last car takes the wagon.
void BasicTrain::PassStation(const sNotification& news)
{
    // The station has to be in the news, as value() throws without it, while the wagon may be
    // absent.
    const Ref<GridObjectComponent> station = news.Get<Ref<GridObjectComponent>>(0).value();
    // A car with another behind it leaves the wagon alone, so in a longer train it is the last
    // car's own notification that counts.
    if (const auto wagon = news.Get<Ref<BasicTrain>>(2); wagon && !RearTrain())
        AttachStationWagon(*wagon, station);
}
}
