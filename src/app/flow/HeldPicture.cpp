/*
 * Makes the last-picture template the loading screen. If one of that type is up it stays, so a
 * repeated call keeps the picture; another kind is destroyed before the new one is set.
 */
#include "app/flow/HeldPicture.h"

#include "app/flow/FlowManager.h"
#include "app/loading/ScreenBufferLoadingScreen.h"

namespace game
{
void HoldPictureWhileLoading()
{
    FlowManager& flow = *FlowManager::Instance();
    const Ref<LoadingScreen> present = flow.GetLoadingScreen();
    if (Cast<ScreenBufferLoadingScreen>(present))
        return;
    if (present)
        DestroyNow(present->Owner());
    flow.SetLoadingScreen(Instantiate(Load<ScreenBufferLoadingScreen>("Templates/LoadingScreen/LastPicture")));
}
}
