#pragma once

#include "app/flow/View.h"
#include "engine/scene/Scene.h"

namespace game
{
// Tells parents that there will be advertisements, and leads on.
class AdvertisementWarningView : public View
{
    ENGINE_CLASS(AdvertisementWarningView, View)

protected:
    void OnViewOpened() override;
    virtual void ShowAdvertisementMessageBox(std::function<void()> action) { action(); }
    virtual void TriggerNextSceneFlowAction();

    std::string m_NextSceneActionKey = "GO_TO_MAIN_MENU";
    eSceneMode m_SceneLoadingMode = eSceneMode::ADDITIVE;
};
}
