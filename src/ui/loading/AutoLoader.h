#pragma once

#include "core/notifications/Subject.h"
#include "ui/loading/Loader.h"

namespace game
{
// Loads a part of the object by itself when the object comes alive, and tells its observers when the part is there.
class AutoLoader : public Subject
{
    ENGINE_CLASS(AutoLoader, Subject)

public:
    static constexpr const char* AUTO_LOAD_COMPLETE_KEY = "AUTO_LOAD_COMPLETE";

    // Switched off, none loads while the game runs on. For those who build a screen in one go.
    static bool CanAutoLoadAsync();
    static void SetCanAutoLoadAsync(bool canAutoLoadAsync);

    Event<Ref<SceneObject>> ItemLoaded;

    // At once, however often.
    virtual void TriggerAutoLoad();
    // The last one.
    Ref<SceneObject> GeneratedSceneObject() const { return m_GeneratedSceneObject; }

    // A key of the loader beside it.
    std::string ResourceToLoad;
    int NbToLoad = 1;
    bool ForceTemplateToParentScaleAndPosition = false;
    bool ForceLayerToParentLayer = true;
    // In which respects, when it is forced.
    bool ForcePosition = true, ForceRotation = true, ForceScale = true;
    bool LoadAsync = false;
    bool m_DeactivateGeneratedObjectOnLoad = false;

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnAppPause(bool isPaused) override { m_ApplicationIsPaused = isPaused; }
    void OnAppFocus(bool hasFocus) override { m_ApplicationIsPaused = !hasFocus; }

private:
    Ref<Loader> BeginLoading();
    sAssignment ForcedAssignment() const;
    void OnLoaded(Ref<SceneObject> instance);
    Routine WaitAFrameAndNotify(Ref<SceneObject> instance);

    Ref<SceneObject> m_GeneratedSceneObject;
    // Nobody has heard of them yet.
    std::vector<Ref<SceneObject>> m_Untold;
    bool m_IsLoadingInitiated = false;
    bool m_ApplicationIsPaused = false;
};
}
