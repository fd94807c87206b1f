#include "game/builder/ToolProvider.h"

namespace game
{
namespace
{
struct sTools
{
    Ref<StaticUIController> m_StaticUIController;
    std::map<eAudioListenerType, Ref<Component>> m_AudioListeners;
    eAudioListenerType m_CurrentAudioListenerType = eAudioListenerType::NONE;
};
PerRun<sTools> s_Tools;
}

Ref<StaticUIController> ToolProvider::GetStaticUIController() { return s_Tools->m_StaticUIController; }

void ToolProvider::SetStaticUIController(Ref<StaticUIController> controller) { s_Tools->m_StaticUIController = controller; }

eAudioListenerType ToolProvider::CurrentAudioListenerType() { return s_Tools->m_CurrentAudioListenerType; }

void ToolProvider::RegisterAudioListener(eAudioListenerType type, Ref<Component> listener)
{
    s_Tools->m_AudioListeners[type] = listener;
    SetAudioListener(s_Tools->m_CurrentAudioListenerType);
}

Ref<Component> ToolProvider::GetAudioListener(eAudioListenerType type) { return s_Tools->m_AudioListeners[type]; }

void ToolProvider::SetAudioListener(eAudioListenerType type)
{
    s_Tools->m_CurrentAudioListenerType = type;
    for (const auto& [camera, listener] : s_Tools->m_AudioListeners)
        if (listener)
            listener->SetEnabled(camera == type);
}
}
