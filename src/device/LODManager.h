#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
// How much the device can draw. Loading screens, shadows and toys take it easy on weak ones.
class LODManager : public SingletonComponent<LODManager>
{
    ENGINE_CLASS(LODManager, SingletonComponent<LODManager>)

public:
    enum class eDeviceStrength
    {
        LOW_END,
        MID_END,
        HIGH_END,
    };

    // What the owner may say of single devices. It is asked for, so that it is there once something depends on it.
    static constexpr const char* LOD_DEVICE_LIST = "LODDeviceList";

    void Initialize() override;
    // Begins anew, with what the owner says of devices by now.
    void ResetLevel() { Initialize(); }
    eDeviceStrength Level() const { return m_Level; }

private:
    // That of a desktop.
    eDeviceStrength m_Level = eDeviceStrength::MID_END;
};
}
