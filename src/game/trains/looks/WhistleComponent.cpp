/*
 * Answers the whistle event with a sound and particles, both looked up by the character of the
 * engine. Either may be missing without stopping the other.
 */
#include "game/trains/looks/WhistleComponent.h"

#include "audio/PlaySound.h"
#include "core/notifications/Notification.h"
#include "game/catalogue/Global.h"
#include "game/trains/driving/Engine.h"

namespace game
{
ENGINE_FIELDS(WhistleComponent, m_ParentTrain, m_ParticleSystems)

void WhistleComponent::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    if (news && news->Key == Global::EventData::TrainEvents::WHISTLE_EVENT)
        PlayWhistleBehaviour();
}

void WhistleComponent::PlayWhistleBehaviour() const
{
    const eEngineArcheType character = Global::TrainData::TRAIN_TO_ARCHTYPE(m_ParentTrain->EngineId());
    const auto& sounds = Global::SFXData::ENGINE_ARCTHE_TYPE_TO_WHISTLE_SFX;
    // Comes before the search for particles, which may return early.
    if (const auto sound = sounds.find(character); sound != sounds.end())
        PlaySound(sound->second);

    const auto found = m_ParticleSystems.find(character);
    if (found == m_ParticleSystems.end())
        return;
    const sWhistleParticleSystems& particles = found->second;
    // The place depends on the character, so the object is moved before anything plays.
    Owner()->SetLocalPosition(particles.Place);
    // Steam is chosen by the speed at this moment: above 0 the moving kind, otherwise the standing
    // one. Notes come with both.
    for (const Ref<ParticleSystem>& system :
         {m_ParentTrain->CurrentSpeed() > 0 ? particles.MovementParticleSystem : particles.StaticParticleSystem,
          particles.NotesParticleSystem})
        if (system)
            system->Play();
}
}
