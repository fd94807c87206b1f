#pragma once

#include "app/dialogs/PUIView.h"
#include "settings/credits/Credits.h"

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
