#pragma once

#include "platform/video/VideoResource.h"
#include "ui/flow/View.h"

namespace game
{
// Stands for one film among the screens: opened, it has it played, and then leads on.
class VideoView : public View
{
    ENGINE_CLASS(VideoView, View)

public:
    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnViewOpened() override;
    void OnViewClosed() override;
    virtual void OnVideoCompleted(Ref<VideoResource>) { TriggerFlowActionOnClosed(); }
    virtual void OnVideoSkipped(Ref<VideoResource>) { TriggerFlowActionOnClosed(); }

private:
    void TriggerFlowActionOnClosed();

    Ref<VideoResource> m_Resource;
    std::string m_FlowActionOnClosed;
};
}
