#pragma once

#include "engine/Engine.h"

namespace game
{
// Knows what entries of lists leave behind where they are dropped: templates in one folder, named like them.
class ScrollItemAssetManager : public Component
{
    ENGINE_CLASS(ScrollItemAssetManager, Component)

public:
    // The one that was created last.
    static Ref<ScrollItemAssetManager> Instance();
    // A new object. None when there is no such template.
    virtual Ref<SceneObject> LoadDropItem(const std::string& itemId);

protected:
    void OnCreate() override;

private:
    std::string m_TemplatePath;
    // Otherwise only a manager of another kind knows where they are.
    bool m_UseDefaultLoadDropItem = true;
};
}
