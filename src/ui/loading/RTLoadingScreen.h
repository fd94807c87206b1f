/*
 * A single loading picture that anyone can show or hide, with one callback for each.
 */
#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
// Covers the game's own screen until its layout stands.
class RTLoadingScreen : public SingletonComponent<RTLoadingScreen>
{
    ENGINE_CLASS(RTLoadingScreen, SingletonComponent<RTLoadingScreen>)

public:
    using Callback = std::function<void()>;
    static constexpr const char* TEMPLATE_PATH = "Templates/LoadingScreen/LoadingScreen";

    void Show(Callback onShown);
    void Hide(Callback onHidden);
    // Show and Hide call these themselves; each runs the callback stored last.
    void OnShown();
    void OnHidden();

protected:
    void OnDestroy() override;

private:
    Ref<SceneObject> m_LoadingScreenVisuals;
    // One of each: a new call replaces the former callback.
    Callback m_OnShown, m_OnHidden;
};
}
