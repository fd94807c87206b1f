#pragma once

#include "ads/services/AdStatusListener.h"
#include "ui/flow/View.h"

namespace game
{
// Shows a film of another game if there is one at once, and leads on in every case. Until then it is white.
class AdvertisementIntroView : public View
{
    ENGINE_CLASS(AdvertisementIntroView, View)

protected:
    void OnViewOpened() override;
    void OnFrame() override;
    virtual void GoToNextScene();

private:
    void PreloadResult(bool isSuccess, std::string location);
    void OnAdstatusReceived(Ref<AdStatusListener> listener);
    Routine WaitOnFlow();

    std::string m_ActionKey = "GO_TO_MAIN_MENU";
    // In the game's time; a pause of the game holds it.
    Timer m_TimeoutTimer;
    bool m_HasLedOn = false;
};
}
