#pragma once

#include "core/time/Timer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"
#include "ui/flow/View.h"

namespace game
{
class Booklet;
class PemboSprite;

// A new booklet! It flies in above the collection, wobbles with joy, and goes to wait in the main menu. Then this screen closes by
// itself.
class BookletPayoffView : public View
{
    ENGINE_CLASS(BookletPayoffView, View)

public:
    static constexpr const char *PACK_ID_KEY = "PackIDKey", *BOOKLET_LEVEL_KEY = "PackLevelKey";

    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnCreate() override;
    void OnFrame() override { m_SonicBoomTimer.Update(); }
    void OnDestroy() override;

private:
    static constexpr float SONIC_BOOM_DURATION = 0.45f;

    void MakeBooklet(const std::string& packId, int level);
    void Prepare();
    void FadeIn();
    void Show();
    void Wobble();
    void Hide();
    void FadeOut();
    void Leave();
    Routine CloseWhenUppermost();
    void KillTweens();

    // Carries the booklet.
    Ref<SceneObject> m_BookletContainer;
    Ref<SceneObject> m_InitialAnchor, m_ShowAnchor, m_EndAnchor;
    Ref<ParticleSystem> m_StarParticles;
    // A ring that runs outwards.
    Ref<SceneObject> m_SonicBoom;
    Ref<PemboSprite> m_SonicBoomSprite;
    Ref<MeshRenderer> m_FaderRenderer;

    Ref<Booklet> m_CurrentBooklet;
    Timer m_SonicBoomTimer{SONIC_BOOM_DURATION};
    bool m_IsHiding = false;
};
}
