#include "ui/widgets/lists/ScrollItemAssetManager.h"

namespace game
{
ENGINE_FIELDS(ScrollItemAssetManager, m_TemplatePath)

namespace
{
PerRun<Ref<ScrollItemAssetManager>> s_Instance;
}

Ref<ScrollItemAssetManager> ScrollItemAssetManager::Instance() { return *s_Instance; }
void ScrollItemAssetManager::OnCreate() { *s_Instance = this; }

Ref<SceneObject> ScrollItemAssetManager::LoadDropItem(const std::string& itemId)
{
    const std::string path = m_TemplatePath + "/" + itemId;
    const Ref<SceneObject> original = m_TemplatePath.empty() ? Ref<SceneObject>() : Load<SceneObject>(path);
    return original ? Instantiate(original) : Ref<SceneObject>();
}
}
