/*
 * Shows a track piece or stunt through the builder mode handler, while the base showcase is
 * started with an empty object because the handler supplies the scene. The handler is asked first:
 * if it can't start the item, done is raised at once and nothing else begins. It is stopped both
 * after the base routine has run through and when that routine is stopped early.
 */
#include "game/collection/showcases/CollectionTrackAndStuntsShowcase.h"

#include "game/collection/showcases/CollectionBuilderModeHandler.h"

namespace game
{
ENGINE_FIELDS(CollectionTrackAndStuntsShowcase, m_BuilderModeHandler)

void CollectionTrackAndStuntsShowcase::SetupShowcaseTrackOrStunt(const std::string& itemId)
{
    m_BuilderModeHandler->SetupShowcaseMode(itemId);
}

void CollectionTrackAndStuntsShowcase::ShowcaseTrackOrStunt(const std::string& itemId, bool isPreloaded, bool isPayoff)
{
    if (!m_BuilderModeHandler->StartShowcase(itemId, isPreloaded))
        return m_OnShowCaseDone.Raise();
    if (!isPayoff)
        PlayShowcaseVO(itemId);
    CollectionShowcase::StartShowcase({});
}

Routine CollectionTrackAndStuntsShowcase::Showcase(Ref<SceneObject> spawnedObject)
{
    co_yield Super::Showcase(spawnedObject);
    m_BuilderModeHandler->StopShowcase();
}

void CollectionTrackAndStuntsShowcase::StopShowcaseRoutine()
{
    Super::StopShowcaseRoutine();
    m_BuilderModeHandler->StopShowcase();
}

void CollectionTrackAndStuntsShowcase::RotateShowcasedObject(float angle)
{
    if (IsShowcasing())
        m_BuilderModeHandler->RotateCamera(angle);
}
}
