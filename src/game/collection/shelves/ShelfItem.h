#pragma once

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"

namespace game
{
class PemboSprite;
class Shelf;
class UIButton;

// The place of one thing on its shelf. Not yet won, it looks back from the shadows, and trembles when it is touched. Won, it is
// shown large; one that was never touched sparkles.
//
// What is shown, and how, is up to the classes in ShelfItems.h.
class ShelfItem : public Component
{
    ENGINE_CLASS(ShelfItem, Component)

public:
    // With the asset name before it: the child has touched it once.
    static constexpr const char* HAS_BEEN_TRIED_KEY = "HasBeenTried";

    // The asset name, such as "ChuffoSpooky"; of things with several parts that of the whole.
    const std::string& ItemName() const { return m_ItemName; }
    bool IsItemLocked() const { return m_IsItemLocked; }
    Ref<PemboSprite> IconSprite() const { return m_IconSprite; }
    bool HasBeenTried() const;
    void SetHasBeenTried(bool hasBeenTried);

    void Initialize(std::string packName, Ref<Shelf> shelf);
    // Looks again at what has been won.
    void SetLockedStatus();
    // It has just come to its place.
    void UnlockAndSetVisual();
    // It was won, but the child has not seen it yet.
    void FakeItemLocked();

    // As a finger does.
    void Tap() { OnButtonTap(); }

    // Before it comes, and when it is there; in seconds.
    void FadeToWhite(float duration);
    void FadeToRealAssets(float duration);

    virtual void SetLockedVisual();

protected:
    void OnDestroy() override;

    virtual bool IsWon() const;
    // By which taps are counted.
    virtual std::string PieceId() const { return m_ItemName; }
    virtual void ShowcaseItem();
    virtual void PlayLockedAnimation();
    void TintStand();
    void SetLockedMaterial();
    void SetUnlockedMaterial();
    void Punch(Ref<PemboSprite> sprite, Vector3 restAngles = {});

    Ref<PemboSprite> m_IconSprite, m_LockSprite;
    std::string m_ItemName;
    std::string m_PackName;
    bool m_IsItemLocked = false;

private:
    void OnButtonTap();
    void SetTryMeVisuals();
    static bool CanShowcase();

    Ref<UIButton> m_Button;
    // The disc on which it stands. A place can do without.
    Ref<MeshRenderer> m_Stand;
    Ref<Shelf> m_Shelf;
    Tween m_RotateTween;
    // The icon's own.
    Ref<Material> m_InitialMaterial;
    Ref<ParticleSystem> m_TryMeSparkles;
};
}
