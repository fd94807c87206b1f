#pragma once

#include "ui/flow/ViewComponent.h"

namespace game
{
// Leads on from a screen that nobody has to answer, after a while.
class TimedFlowAction : public ViewComponent
{
    ENGINE_CLASS(TimedFlowAction, ViewComponent)

public:
    void OnViewOpened() override { Start(LeadOn()); }

private:
    Routine LeadOn();

    std::string m_Action;
    float m_Seconds = 1;
};
}
