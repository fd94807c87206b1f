#include "ads/AdvertisementWarningView.h"

#include "app/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(AdvertisementWarningView, m_NextSceneActionKey, m_SceneLoadingMode)

void AdvertisementWarningView::OnViewOpened()
{
    Super::OnViewOpened();
    TriggerNextSceneFlowAction();
}

void AdvertisementWarningView::TriggerNextSceneFlowAction()
{
    FlowManager::Instance()->TriggerAction(m_NextSceneActionKey, {}, {}, m_SceneLoadingMode);
}
}
