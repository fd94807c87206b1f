#include "game/scene/hud/TrainProjectionSetup.h"

#include "core/extensions/EnumExtensions.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(TrainProjectionSetup, m_RenderCamera, m_TrainIconSprite)

void TrainProjectionSetup::Initialize()
{
    m_RenderTexture = Texture::MakeTarget(PORTRAIT_SIZE, PORTRAIT_SIZE);
    m_RenderCamera->SetTarget(m_RenderTexture);
}

void TrainProjectionSetup::OnDestroy()
{
    m_RenderCamera->SetTarget({});
    m_RenderTexture = {};
}

void TrainProjectionSetup::SetTrainId(eEngineId trainId, std::function<void()> onDone)
{
    if (trainId == m_TrainId || trainId == eEngineId::NONE)
        return;
    m_TrainId = trainId;
    m_TrainIconSprite->SwitchSprite(EnumToAssetName(NameOf(trainId)));
    Start(TakeSnapShot(std::move(onDone)));
}

// When the engine has sat down.
Routine TrainProjectionSetup::TakeSnapShot(std::function<void()> onDone)
{
    co_yield EndOfFrame();
    m_RenderCamera->Render();
    if (onDone)
        onDone();
}
}
