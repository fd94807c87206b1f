#pragma once

#include "settings/credits/Credits.h"
#include "ui/dialogs/PUIView.h"

namespace game
{
// The credits, which go by once and close by themselves.
class CreditsView : public PUIView
{
    ENGINE_CLASS(CreditsView, PUIView)

protected:
    void OnViewOpened() override;

private:
    Ref<Credits> m_Credits;
};
}
