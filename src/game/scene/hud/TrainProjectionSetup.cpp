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
    m_OnDone = std::move(onDone);
    if (Owner()->IsActive())
        Start(TakeSnapShot());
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
    if (const auto onDone = std::exchange(m_OnDone, {}))
        onDone();
}
}
