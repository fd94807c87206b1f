#include "platform/NativeUtilitiesInitializer.h"

namespace game
{
ENGINE_FIELDS(NativeUtilitiesSettings, m_RequiredFreeSpace, m_IsNativeAudioEnabled, m_IsSearchAdAttributionEnabled, m_StorageErrorMessageKey, m_StorageErrorTitleKey, m_StorageErrorButtonKey)
ENGINE_FIELDS(NativeUtilitiesInitializer)
}
