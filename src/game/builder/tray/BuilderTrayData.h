#pragma once

#include "engine/Engine.h"

namespace game
{
class PemboSprite;
class TrayController;
class TrayTabsController;

// Stands on the root of a tray layout, and tells the game's screen where its parts are.
class BuilderTrayData : public Component
{
    ENGINE_CLASS(BuilderTrayData, Component)

public:
    Ref<TrayController> GetTrayController() const { return m_TrayController; }
    Ref<TrayTabsController> GetTrayTabsController() const { return m_TrayTabsController; }
    Ref<PemboSprite> TrashBinSprite() const { return m_TrashBinSprite; }
    // Two corners of the place where the bin takes things.
    Ref<SceneObject> TrashBinTopLeftAnchor() const { return m_TrashBinTopLeftAnchor; }
    Ref<SceneObject> TrashBinBottomRightAnchor() const { return m_TrashBinBottomRightAnchor; }

private:
    Ref<TrayController> m_TrayController;
    Ref<TrayTabsController> m_TrayTabsController;
    Ref<PemboSprite> m_TrashBinSprite;
    Ref<SceneObject> m_TrashBinTopLeftAnchor, m_TrashBinBottomRightAnchor;
};
}
