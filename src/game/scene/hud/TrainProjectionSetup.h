#pragma once

#include "engine/render/Camera.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class PemboSprite;

// A photo booth for one engine, far away from the board. The photo stays until another engine sits there.
class TrainProjectionSetup : public Component
{
    ENGINE_CLASS(TrainProjectionSetup, Component)

public:
    void Initialize();
    eEngineId TrainId() const { return m_TrainId; }
    // Calls when the photo is taken; not at all for the one that sits there already.
    void SetTrainId(eEngineId trainId, std::function<void()> onDone);
    // The engine itself comes and sits before its picture, until another one does. Portraits are taken of the picture.
    void LoadTrainObject();
    Ref<Texture> RenderTexture() const { return m_RenderTexture; }

protected:
    void OnEnable() override;
    void OnDestroy() override;

private:
    // Pixels.
    static constexpr int PORTRAIT_SIZE = 512;

    Routine TakeSnapShot();

    // Switched off: it takes single photos.
    Ref<Camera> m_RenderCamera;
    Ref<PemboSprite> m_TrainIconSprite;
    Ref<SceneObject> m_TrainAnchorTransform;

    eEngineId m_TrainId = eEngineId::NONE;
    Ref<SceneObject> m_TrainGridObject;
    Held<Texture> m_RenderTexture;
    // Somebody waits for the photo.
    std::function<void()> m_OnDone;
};
}
