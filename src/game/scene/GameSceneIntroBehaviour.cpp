/*
 * Flies the intro camera to the builder camera's zoomed-out position, while it turns and changes
 * its field of view, then calls m_OnSequenceEnded.
 */
#include "game/scene/GameSceneIntroBehaviour.h"

#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/catalogue/GenericFunctions.h"

namespace game
{
ENGINE_FIELDS(GameSceneIntroBehaviour, m_TranslationDuration, m_RotationDuration, m_TranslationEaseType, m_RotationEaseType)

void GameSceneIntroBehaviour::StartIntroSequence(Ref<Camera> introCamera)
{
    if (!GenericFunctions::IsTutorialOver())
    {
        // Doubled in the fields themselves, so SequenceDuration() tells 6 seconds instead of the
        // default 3, and the sequence must start just once.
        m_TranslationDuration *= 2;
        m_RotationDuration *= 2;
    }
    const Ref<BuilderCamera> destination = ToolProvider::GetCurrentBuilderMode()->GetBuilderCamera();
    const Ref<SceneObject> camera = introCamera->Owner();
    camera->SetLocalScale({1, 1, 1});
    Sequence()
        .Append(MoveTo(camera, destination->GetZoomedOutCameraPosition(), m_TranslationDuration).Ease(m_TranslationEaseType))
        .Join(TurnTo(camera, destination->GetCamera()->Owner()->LocalAngles(), m_RotationDuration).Ease(m_RotationEaseType))
        .Join(FieldOfViewTo(introCamera, destination->GetCamera()->FieldOfView(), SequenceDuration()).Ease(eEase::LINEAR))
        .Call(
            [self = Ref(this)]
            {
                // Guards against a component destroyed during the flight. The callback is copied
                // before it runs, so it may replace m_OnSequenceEnded.
                if (self && self->m_OnSequenceEnded)
                    std::function(self->m_OnSequenceEnded)();
            });
}
}
