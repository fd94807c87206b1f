#pragma once

#include "ui/flow/ViewComponent.h"
#include "ui/toolkit/IPUIStylable.h"
#include "ui/toolkit/PUIImage.h"

namespace game
{
// A row of stars in a dialog, above its words. It is hidden unless whoever opens the dialog asks for it.
class RateThisAppPromptStars : public ViewComponent, public IPUIStylable
{
    ENGINE_CLASS(RateThisAppPromptStars, ViewComponent)

public:
    // A flow parameter.
    static constexpr const char* IS_SHOWN = "STARS";

    void OnViewLoaded(const Parameters& parameters) override;
    void SetStyle(Ref<PUIStyleResource> style) override;

protected:
    void OnCreate() override { Owner()->SetActive(false); }

private:
    // The rims behind them.
    std::vector<Ref<PUIImage>> m_Images;
};
}
