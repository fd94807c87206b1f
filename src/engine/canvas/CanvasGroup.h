#pragma once

#include "engine/scene/World.h"

namespace engine
{
// Changes what is below it on a canvas as a whole.
class CanvasGroup : public Component
{
    ENGINE_CLASS(CanvasGroup, Component)

public:
    float Alpha() const { return m_Alpha; }
    void SetAlpha(float alpha) { m_Alpha = alpha; }
    // Whether widgets react. Others are shown as disabled.
    bool IsInteractable() const { return m_IsInteractable; }
    void SetInteractable(bool isInteractable);
    // Whether fingers touch what is below, or go through.
    bool BlocksRaycasts() const { return m_BlocksRaycasts; }
    void SetBlocksRaycasts(bool blocks) { m_BlocksRaycasts = blocks; }
    // Whether groups above count too.
    bool IgnoresParentGroups() const { return m_IgnoresParentGroups; }

    // What all groups above an object, and on it, say together.
    static bool AllowsInteraction(Ref<SceneObject> object);

protected:
    void OnEnable() override { TellWidgets(); }
    void OnDisable() override { TellWidgets(); }

private:
    void TellWidgets() const;

    float m_Alpha = 1;
    bool m_IsInteractable = true, m_BlocksRaycasts = true, m_IgnoresParentGroups = false;
};
}
