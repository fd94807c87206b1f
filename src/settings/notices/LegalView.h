#pragma once

#include "ui/flow/View.h"

namespace game
{
// A step on the way to another screen, which shows the notice for parents where it is due. Its parameter "NEXT_ACTION" says how the way
// goes on.
class LegalView : public View
{
    ENGINE_CLASS(LegalView, View)

public:
    static constexpr const char *NEXT_ACTION_KEY = "NEXT_ACTION", *ACTION_KEY = "GO_TO_LEGAL_PROMPT";

    // The notice has gone without an answer. It comes again next time.
    void GainFocus(const Parameters& parameters) override;

protected:
    void OnViewOpened() override;

private:
    void ShowNotice();
    void GoOn() const;
    void Confirm() const;

    std::string m_ActionKey;
};
}
