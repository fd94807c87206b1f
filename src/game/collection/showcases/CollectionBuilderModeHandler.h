#pragma once

#include "engine/Engine.h"
#include "engine/audio/AudioListener.h"
#include "engine/render/Camera.h"
#include "engine/tween/Tween.h"

namespace game
{
class BuilderMode;
class CollectionBuilderModePresets;
class CollectionPreset;

// Keeps a board for the collection's showcase of tracks and stunts. On it the piece is built into one of the little layouts, an
// engine runs through it, and a camera turns around it.
class CollectionBuilderModeHandler : public Component
{
    ENGINE_CLASS(CollectionBuilderModeHandler, Component)

public:
    // Builds the layout for an item, by its asset name, in place of the last one.
    void SetupShowcaseMode(const std::string& objectId);
    // Builds it first unless that was done ahead. False, and nothing happens, for an item that has no layout.
    bool StartShowcase(const std::string& objectId, bool isPreloaded);
    void StopShowcase();
    void RotateCamera(float angle);

protected:
    void OnCreate() override;

private:
    static constexpr const char* TRAIN_SFX_LOOPING_TAG = "CollectionShowcaseTrainSFX";

    void IntializeBuilderMode();
    void ClearPreset();
    void PlaceCamera(const std::string& objectId);
    void ZoomIn();

    Ref<CollectionBuilderModePresets> m_CollectionBuildeModePresets;
    // Its direction is up to the scene.
    Ref<Camera> m_ShowCaseCamera;
    Ref<AudioListener> m_ShowcaseAudioListener;

    Ref<BuilderMode> m_BuilderMode;
    // The one that is built.
    Ref<CollectionPreset> m_CurrentCollectionPreset;
    // What the camera turns around.
    Vector3 m_RotationPoint;
    float m_FieldOfView = 60;
    Tween m_ZoomTween;
};
}
