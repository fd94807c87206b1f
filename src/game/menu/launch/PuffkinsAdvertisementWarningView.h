#pragma once

#include "ads/AdvertisementWarningView.h"
#include "ui/widgets/layout/WhiteScreen.h"

namespace game
{
// The last of the first screens. It leads to the main menu, or into the tutorial as long as that isn't completed.
class PuffkinsAdvertisementWarningView : public AdvertisementWarningView
{
    ENGINE_CLASS(PuffkinsAdvertisementWarningView, AdvertisementWarningView)

protected:
    void OnViewOpened() override;
    void TriggerNextSceneFlowAction() override;

private:
    void TransitionToFTUXGameScene();

    Ref<WhiteScreen> m_WhiteScreen;
    // Turns until the menu is there.
    Ref<SceneObject> m_World;
};
}
