#pragma once

#include "core/touch/TouchableComponent.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"

namespace game
{
// The surprise bag that three gears open. It can hardly hold itself together: each tap lets a part of it jump off and one more
// ray of light come out, and the fourth bursts it. What is in it is none of its business.
class Bag : public Component, public ITouchable
{
    ENGINE_CLASS(Bag, Component)

public:
    static constexpr int TOTAL_TAP = 4;
    static constexpr const char* BAG_TEXTURE_PATH = "Textures/SurpriseBag/";
    static constexpr const char* REGULAR_BAG_TEXTURE_NAME = "texBag";

    // A tap that counts; the last of them; and a moment later, when the last piece flies at the child.
    Event<> m_OnTapDelegate, m_OnLastTapDelegate, m_OnFinalBagPiecePushedDelegate;
    // Whether the lock on the bag is shown.
    Event<bool> m_OnLockedIconStatusChanged;

    // Once; a second time changes nothing.
    void Init();
    // From now on it takes taps.
    void Activate();
    void DeactivateTouch();
    // As at the beginning, but for the taps that were counted.
    void Reset();
    void DeactivateLayers(bool all);
    void SimulateTap() { OnTapped(); }
    bool IsOpened() const { return m_CurrentIndex >= TOTAL_TAP; }
    void Hide();
    void HideBag() { Hide(); }

    // Out of its panel to the middle of the screen, in so many seconds. The flight ends with that of its owner's tweens.
    void FlyToMiddle(Ref<Component> owner, float duration, std::function<void()> onArrival);

    void PlayShakeAnimation();
    void PlayBagGlowAnimation(bool instantly, bool loop);
    void HideBagGlow();
    // Livelier with each tap.
    void PlayOverallParticles();
    void StopOverallParticles() { m_OverallParticles->Stop(); }
    void PlayMovementParticles();
    void StopMovementParticles() { m_MovementParticles->Stop(); }
    void PlayFTUXParticles() { m_FTUXParticleEffect->Play(); }
    void StopFTUXParticles() { m_FTUXParticleEffect->Stop(); }
    // A lock is shown only when it is forced to be.
    void UpdateLockedDisplay(bool useForced, bool forced);

    // Carries what is seen of the bag, so that the gear panel can shake and scale it.
    Ref<SceneObject> PanelShakeAnchor() const { return m_ShakePanelAnchor; }
    void ResetPanelShakeScale(bool immediately);
    static std::string BagTexturePath() { return std::string(BAG_TEXTURE_PATH) + REGULAR_BAG_TEXTURE_NAME; }

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent&) override {}
    void OnTouchEnded(const TouchEvent&) override { m_IsTouching = false; }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    // Degrees, for the first tap.
    static constexpr Vector3 INITIAL_PUNCH_SCALE{3.75f, 1.5f, 3.75f};
    static constexpr int PUNCH_SCALE_VIBRATO = 10;
    static constexpr float PUNCH_SCALE_ELASTICITY = 1, TAP_DURATION = 0.45f;
    static constexpr Vector3 BAG_SCALE_UP_PER_HIT{15, 15, 15};
    // How far pieces fly, and how long that takes.
    static constexpr float FORCE_PUSH = 1300, PUSH_DURATION = 0.2f;
    static constexpr float SONIC_BOOM_FULL_SCALE = 5, TIME_BETWEEN_SONIC_BOOM = 0.12f;
    static constexpr float SHAKE_STRENGHT_PER_TAP = 0.02f, SHAKE_RANDOMNESS = 90;
    static constexpr int SHAKE_VIBRATO = 10;
    static constexpr float OVERALL_PARTICLES_EMISSION_PER_TAP = 10;
    static constexpr int TAP_PARTICLES_PER_TAP = 8;
    static constexpr float BAG_GLOW_RENDERER_INVISIBLE_ALPHA = 0, BAG_GLOW_RENDERER_FADE_OUT_DURATION = 0.3f;

    // A place below its parent.
    struct sLocalPose
    {
        Vector3 m_Position, m_Scale;
        Quaternion m_Rotation;

        static sLocalPose Of(const SceneObject& object) { return {object.LocalPosition(), object.LocalScale(), object.LocalRotation()}; }
        void ApplyTo(SceneObject& object) const;
    };

    // Those that burst away with this tap, from 1 on.
    const std::vector<Ref<SceneObject>>& PiecesOf(int tap) const;
    template <class Call>
    void ForAllPieces(Call call) const;

    void OnTapped();
    void Progress();
    void Open();
    void Burst();
    void ShineOut();
    void OnLightRayGrown();
    void Answer();
    Routine PushFinalPiece();
    Routine PlaySonicBooms();
    void PlaySonicBoom(std::size_t index);
    void LoopBagGlow();
    void KillLightShakes();

    Ref<Collider> m_TouchCollider;
    Ref<SceneObject> m_ShakeAnchor;
    // The closed bag, as it looks at first and after each tap.
    std::vector<Ref<SceneObject>> m_CoreBagPieces;
    std::vector<Ref<SceneObject>> m_LightsRays;
    std::vector<Ref<SceneObject>> m_BagPiecesB, m_BagPiecesC, m_BagPiecesD, m_BagPiecesE;
    Ref<SceneObject> m_InYourFacePiece;
    std::vector<Ref<SceneObject>> m_SonicBooms;
    Ref<ParticleSystem> m_OnTapParticles, m_OverallParticles, m_MovementParticles, m_FTUXParticleEffect;
    // A bag can do without these.
    Ref<MeshRenderer> m_BagGlowRenderer;
    Ref<Material> m_BagMaterial;
    Ref<SceneObject> m_ShakePanelAnchor, m_LockedDisplay;
    bool m_InitOnAwake = false;

    TouchableComponent m_Touch{this, true};
    int m_CurrentIndex = 0;
    // The last ray that has come out; -1 for none.
    int m_LightRaysToShakeIndex = -1;
    bool m_IsInitialized = false, m_IsActive = false, m_IsTouching = false, m_IsTapAnimationPlaying = false;

    Vector3 m_InitialBagScale{1, 1, 1};
    float m_InitialOverallEmission = 0;
    std::map<Ref<SceneObject>, sLocalPose> m_InitialPoses;
    sLocalPose m_ShakePanelAnchorInitialPose;
    Tween m_ShakeTween, m_BagGlowRendererTween;
    std::array<Tween, TOTAL_TAP> m_LightShakes;
    std::array<Tween, 2> m_SonicBoomTweens;
};
}
