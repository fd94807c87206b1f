#pragma once

#include "ui/flow/View.h"
#include "ui/widgets/buttons/ActionUIButton.h"
#include "ui/widgets/layout/WhiteScreen.h"

namespace game
{
class CrossPromoConfiguration;

// Between the opening and the game: a key to play, and the drawer with the maker's other games. Rules may have it skipped.
class CrossPromoView : public View
{
    ENGINE_CLASS(CrossPromoView, View)

public:
    static bool ShouldSkipLandingPage();

    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnCreate() override;
    // Such as when a store has opened: whoever comes back wants to play.
    void OnAppPause(bool isPaused) override;
    void OnViewOpened() override;
    void OnViewClosed() override;
    virtual void TriggerLandingPageNextAction();

private:
    void EnableDrawer();
    void ConfigurationUpdated(Ref<CrossPromoConfiguration> configuration);
    void PlayCrossPromoMusic() const;

    // Leads on by itself.
    Ref<ActionUIButton> m_CenterContinueButton;
    // Covers the page at first, and fades.
    Ref<WhiteScreen> m_WhiteScreenRenderer;
};
}
