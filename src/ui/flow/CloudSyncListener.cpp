/*
 * Turns the flow manager's notifications into requests to sync the saves. RegisterCloudSync hands
 * back the listener that is there already or adds one, and OnStart subscribes it if a flow manager
 * exists by then.
 */
#include "ui/flow/CloudSyncListener.h"

#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(CloudSyncListener)

Ref<CloudSyncListener> CloudSyncListener::RegisterCloudSync()
{
    const Ref<SceneObject> saves = SaveManager::Instance()->Owner();
    const Ref<CloudSyncListener> known = saves->Get<CloudSyncListener>();
    return known ? known : saves->AddComponent<CloudSyncListener>();
}

void CloudSyncListener::OnStart()
{
    Super::OnStart();
    if (!FlowManager::IsInstanceNull())
        FlowManager::Instance()->RegisterObserver(this);
}

void CloudSyncListener::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    // DisplayParameters puts FROM_PARAM first for each shown screen.
    if (m_AllowPushCloudValues && Cast<FlowManager>(subject) && arguments.Get(Parameters()).contains(ActionNode::FROM_PARAM))
        SaveManager::Instance()->SyncCloudService();
}
}
