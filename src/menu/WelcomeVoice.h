#pragma once

#include "app/flow/ViewComponent.h"
#include "audio/VoiceoverResource.h"

namespace game
{
// Says hello when its screen opens for the first time since the start.
class WelcomeVoice : public ViewComponent
{
    ENGINE_CLASS(WelcomeVoice, ViewComponent)

public:
    void OnViewOpened() override;

private:
    Ref<VoiceoverResource> m_Voiceover;
};
}
