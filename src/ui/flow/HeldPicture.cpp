/*
 * Swaps the flow manager's loading screen for one that shows the last picture; when such a screen
 * is already set, a further call changes nothing.
 */
#include "ui/flow/HeldPicture.h"

#include "ui/flow/FlowManager.h"
#include "ui/loading/ScreenBufferLoadingScreen.h"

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
