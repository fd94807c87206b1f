#include "platform/NativeUtilitiesInitializer.h"

#include "device/Utils.h"
#include "localization/GetLocalizedText.h"
#include "platform/NativeAudio.h"
#include "platform/NativePopupProxy.h"
#include "telemetry/player/SearchAdAttributionDetailsListener.h"

namespace game
{
ENGINE_FIELDS(NativeUtilitiesSettings, m_RequiredFreeSpace, m_IsNativeAudioEnabled, m_IsSearchAdAttributionEnabled,
              m_StorageErrorMessageKey, m_StorageErrorTitleKey, m_StorageErrorButtonKey)
ENGINE_FIELDS(NativeUtilitiesInitializer)

void NativeUtilitiesInitializer::InitializeModule()
{
    if (Utils::GetAvailableFreeSpace() < m_Settings->RequiredFreeSpace())
        return ShowInsufficientFreeSpaceDialog(*m_Settings, Bind(this, &NativeUtilitiesInitializer::OnFailure));
    if (m_Settings->IsNativeAudioEnabled())
        NativeAudio::Init();
    if (m_Settings->IsSearchAdAttributionEnabled())
        SearchAdAttributionDetailsListener::PrewarmInstance();
    OnSuccess();
}

bool NativeUtilitiesInitializer::IsModuleInitialized() const
{
    return !m_Settings->IsSearchAdAttributionEnabled() || !SearchAdAttributionDetailsListener::IsInstanceNull();
}

void NativeUtilitiesInitializer::ShowInsufficientFreeSpaceDialog(const NativeUtilitiesSettings& settings, std::function<void()> onConfirm)
{
    const auto text = [](const std::string& key) { return GetLocalizedText(key, key); };
    const auto popup = World::Current().Create("NativePopupProxy")->AddComponent<NativePopupProxy>();
    popup->Message = text(settings.StorageErrorMessageKey());
    popup->Title = text(settings.StorageErrorTitleKey());
    popup->SetButton(0, text(settings.StorageErrorButtonKey()), std::move(onConfirm));
    popup->Show();
}
}
