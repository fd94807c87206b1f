/*
 * Loads NbToLoad instances of a resource below its own object, through the Loader beside it.
 * OnStart passes each one to OnLoaded, which keeps it in m_Untold until WaitAFrameAndNotify has
 * told the observers. TriggerAutoLoad loads at once and raises only ItemLoaded. Once it has found
 * a loader, a later OnStart loads nothing.
 */
#include "ui/loading/AutoLoader.h"

#include "core/notifications/Notification.h"

namespace game
{
ENGINE_FIELDS(AutoLoader, ResourceToLoad, NbToLoad, ForceTemplateToParentScaleAndPosition, ForceLayerToParentLayer, ForcePosition,
              ForceRotation, ForceScale, LoadAsync, m_DeactivateGeneratedObjectOnLoad)

namespace
{
PerRun<bool> s_CanAutoLoadAsync([] { return true; });
}

bool AutoLoader::CanAutoLoadAsync() { return *s_CanAutoLoadAsync; }

void AutoLoader::SetCanAutoLoadAsync(bool canAutoLoadAsync) { *s_CanAutoLoadAsync = canAutoLoadAsync; }

Ref<Loader> AutoLoader::BeginLoading()
{
    const Ref<Loader> loader = Get<Loader>();
    if (loader)
    {
        loader->m_DeactivateGeneratedObjectOnLoad = m_DeactivateGeneratedObjectOnLoad;
        // Set only when there is a loader, so a failed TriggerAutoLoad doesn't keep OnStart from
        // trying again.
        m_IsLoadingInitiated = true;
    }
    return loader;
}

sAssignment AutoLoader::ForcedAssignment() const { return {ForcePosition, ForceRotation, ForceScale, false, ForceLayerToParentLayer}; }

void AutoLoader::OnStart()
{
    const Ref<Loader> loader = m_IsLoadingInitiated ? Ref<Loader>() : BeginLoading();
    if (!loader)
        return;
    // The separate choices for position, rotation and scale count only if LoadAsync is off. With
    // it on, the uniform assignment is used even when CanAutoLoadAsync makes the loading
    // synchronous.
    const bool isForced = ForceTemplateToParentScaleAndPosition;
    const sAssignment uniform = sAssignment::ToParent(isForced, ForceLayerToParentLayer);
    for (int i = 0; i < NbToLoad; ++i)
        if (LoadAsync && CanAutoLoadAsync())
            Start(loader->LoadAndAssignAssetAsChildrenAsync(
                ResourceToLoad, Owner(), [this](const std::string&, Ref<SceneObject> instance) { OnLoaded(instance); }, uniform));
        else
            OnLoaded(loader->LoadAndAssignAssetAsChildren(ResourceToLoad, Owner(), isForced && !LoadAsync ? ForcedAssignment() : uniform));
}

void AutoLoader::TriggerAutoLoad()
{
    const Ref<Loader> loader = BeginLoading();
    if (!loader)
        return;
    for (int i = 0; i < NbToLoad; ++i)
        m_GeneratedSceneObject = loader->LoadAndAssignAssetAsChildren(ResourceToLoad, Owner(), ForcedAssignment());
    // Raised once after the loop: with NbToLoad at 3, observers hear of the third instance.
    ItemLoaded.Raise(m_GeneratedSceneObject);
}

void AutoLoader::OnLoaded(Ref<SceneObject> instance)
{
    m_GeneratedSceneObject = instance;
    m_Untold.push_back(instance);
    Start(WaitAFrameAndNotify(instance));
}

// What was loaded just before it was switched off is reported now.
void AutoLoader::OnEnable()
{
    for (const Ref<SceneObject>& instance : m_Untold)
        Start(WaitAFrameAndNotify(instance));
}

// Observers that start in the same frame shall hear of it too.
Routine AutoLoader::WaitAFrameAndNotify(Ref<SceneObject> instance)
{
    // Waits for the end of at least one frame, and for further ones while the app is paused.
    do
        co_yield EndOfFrame();
    while (m_ApplicationIsPaused);
    // Routines from OnLoaded and OnEnable may wait for the same instance. The first removes it and
    // reports; the other finds nothing and leaves.
    if (std::erase(m_Untold, instance) == 0)
        co_return;
    NotifyObservers(sNotification(AUTO_LOAD_COMPLETE_KEY, instance));
    ItemLoaded.Raise(instance);
}
}
