#pragma once

#include "core/notifications/Observer.h"

namespace game
{
// Has the device's own cloud store send what is new whenever another screen is shown. For devices that have such a store: a desktop
// has none, so nobody registers it here.
class CloudSyncListener : public Observer
{
    ENGINE_CLASS(CloudSyncListener, Observer)

public:
    // Beside the save manager, once.
    static Ref<CloudSyncListener> RegisterCloudSync();

    bool m_AllowPushCloudValues = false;

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnStart() override;
};
}
