/*
 * Makes the drawer while the modules start and reports success at once, without waiting for the
 * data server's answer.
 */
#include "news/drawer/CrossPromoInitializer.h"

#include "news/drawer/CrossPromoDrawer.h"

namespace game
{
ENGINE_FIELDS(CrossPromoSettings, m_CrossPromoSceneMusic)
ENGINE_FIELDS(CrossPromoInitializer)

void CrossPromoInitializer::InitializeModule()
{
    CrossPromoDrawer::PrewarmInstance();
    OnSuccess();
}

bool CrossPromoInitializer::IsModuleInitialized() const { return !CrossPromoDrawer::IsInstanceNull(); }
}
