/*
 * Holds the manager created last in one shared slot, and makes drop objects by loading a template
 * and instantiating it. Folder "Drops" and id "lamp" load "Drops/lamp"; without a folder nothing
 * is loaded.
 */
#include "ui/widgets/lists/ScrollItemAssetManager.h"

namespace game
{
ENGINE_FIELDS(ScrollItemAssetManager, m_TemplatePath, m_UseDefaultLoadDropItem)

namespace
{
PerRun<Ref<ScrollItemAssetManager>> s_Instance;
}

Ref<ScrollItemAssetManager> ScrollItemAssetManager::Instance() { return *s_Instance; }
void ScrollItemAssetManager::OnCreate() { *s_Instance = this; }

Ref<SceneObject> ScrollItemAssetManager::LoadDropItem(const std::string& itemId)
{
    if (!m_UseDefaultLoadDropItem || m_TemplatePath.empty())
        return {};
    const Ref<SceneObject> original = Load<SceneObject>(m_TemplatePath + "/" + itemId);
    return original ? Instantiate(original) : Ref<SceneObject>();
}
}
