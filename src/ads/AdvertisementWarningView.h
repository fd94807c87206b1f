#pragma once

#include "ads/AdvertisementHelper.h"
#include "engine/scene/Scene.h"
#include "ui/flow/View.h"

namespace game
{
// Tells parents that there will be advertisements, asks for a grown-up where that is due, and leads on.
class AdvertisementWarningView : public View
{
    ENGINE_CLASS(AdvertisementWarningView, View)

public:
    // The player goes on to the next screen.
    static Event<>& OnDidPassAdWarningView();

protected:
    using eWarningViewAction = AdvertisementAdConfig::eWarningViewAction;

    void OnViewOpened() override;
    virtual void ShowAdvertisementMessageBox(eWarningViewAction viewAction);
    virtual void TriggerNextSceneFlowAction();

    std::string m_NextSceneActionKey = "GO_TO_MAIN_MENU";
    eSceneMode m_SceneLoadingMode = eSceneMode::ADDITIVE;
    std::string m_DialogMessageKey = "AGEGATE_DISABLE_ADS";

private:
    void ShowPlainMessageBox() { ShowAdvertisementMessageBox(eWarningViewAction::MESSAGE_BOX); }
    void ShowAdvertisementAgeGate();
    Routine GoOn(void (AdvertisementWarningView::*step)());
    void OnAgeGateClosed(AgeGate::eResult result);
    // Only once, however many of its questions have ended.
    void LeadOn();

    bool m_HasLedOn = false;
};
}
