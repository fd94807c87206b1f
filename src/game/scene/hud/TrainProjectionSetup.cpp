/*
 * Takes a still portrait of one engine's icon with its own camera and texture. SetTrainId changes
 * the icon and keeps the callback; TakeSnapShot renders at the end of the frame and then calls it.
 * A callback still held means a photo is still owed.
 */
#include "game/scene/hud/TrainProjectionSetup.h"

#include "core/extensions/EnumExtensions.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(TrainProjectionSetup, m_RenderCamera, m_TrainIconSprite, m_TrainAnchorTransform)

void TrainProjectionSetup::Initialize()
{
    m_RenderTexture = Texture::MakeTarget(PORTRAIT_SIZE, PORTRAIT_SIZE);
    m_RenderCamera->SetTarget(m_RenderTexture);
}

void TrainProjectionSetup::OnDestroy()
{
    // The camera lets go of the texture before the texture is given up.
    m_RenderCamera->SetTarget({});
    m_RenderTexture = {};
}

void TrainProjectionSetup::SetTrainId(eEngineId trainId, std::function<void()> onDone)
{
    // onDone is not called in this case, so a caller that counts photos must not ask for the same
    // engine twice.
    if (trainId == m_TrainId || trainId == eEngineId::NONE)
        return;
    Destroy(std::exchange(m_TrainGridObject, {}));
    m_TrainId = trainId;
    m_TrainIconSprite->SwitchSprite(EnumToAssetName(NameOf(trainId)));
    m_OnDone = std::move(onDone);
    // While the object is inactive the callback just waits in m_OnDone, and OnEnable starts the
    // photo later.
    if (Owner()->IsActive())
        Start(TakeSnapShot());
}

void TrainProjectionSetup::LoadTrainObject()
{
    Destroy(std::exchange(m_TrainGridObject, {}));
    const Ref<GridObjectVehicle> engine = GridObjectVehicle::SpawnTrain(std::string(NameOf(m_TrainId)));
    if (!engine)
        return;
    m_TrainGridObject = engine->Owner();
    m_TrainGridObject->AttachKeepingLocal(m_TrainAnchorTransform);
    m_TrainGridObject->SetLocalPosition({});
    m_TrainGridObject->SetLayerOfAll(m_TrainAnchorTransform->Layer());
    engine->Train()->DisableAnimationsAndContainer();
    engine->SetEnabled(false);
}

// An engine may come or go while another screen lies above this one.
void TrainProjectionSetup::OnEnable()
{
    if (m_OnDone)
        Start(TakeSnapShot());
}

// When the engine has sat down.
Routine TrainProjectionSetup::TakeSnapShot()
{
    co_yield EndOfFrame();
    m_RenderCamera->Render();
    m_RenderTexture->Rest();
    // Emptied before the call, so the callback runs once and OnEnable does not take the photo
    // again.
    if (const auto onDone = std::exchange(m_OnDone, {}))
        onDone();
}
}
