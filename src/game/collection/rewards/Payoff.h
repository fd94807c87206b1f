#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/time/StoppableRoutine.h"
#include "core/time/Timer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class Bag;
class CollectionShowcase;
class PemboSprite;
class TapHint;

// The reveal of what was won. The bag waits in the dusk until it has been opened; then the prize stands there, large, for as long
// as the child looks at it; and last there is its icon, for whoever takes it on to its shelf. How each kind of prize is shown is
// up to the classes that derive from this.
//
// Call Initialize, ActivatePayoffSequence, and set m_OnShowcaseCompleted; Reset breaks it off.
class Payoff : public SubjectObserver
{
    ENGINE_CLASS(Payoff, SubjectObserver)

public:
    // Of the prize on its way to the shelf.
    static constexpr float FLYING_SCALE = 0.85f;

    // With the id of what was won, once the child has seen enough of it.
    std::function<void(const std::string&)> m_OnShowcaseCompleted;

    void Initialize() { HideBag(); }
    void HideBag();
    void ActivatePayoffSequence();
    virtual void Reset();

    // Stands for the prize on its way to the shelf.
    virtual Ref<SceneObject> ShowcasedObject() const;
    Ref<PemboSprite> UnlockedObjectIcon() const { return m_UnlockedObjectIcon; }
    Ref<Bag> GetBag() const { return m_Bag; }
    Ref<ParticleSystem> ShelfStars() const { return m_ShelfStars; }

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

    // Finds the showcase for the prize, and puts the prize into it.
    virtual void LoadCollectionShowcase() {}
    // Shows it.
    virtual void PlayShowCase() { Fade(false); }
    virtual void PlayRewardItemVO() {}
    // The sprite that shows an item: that of one of its parts, for one that has several.
    virtual std::string IconName(const std::string& item) const { return item; }

    // What the bag holds, such as "ChuffoSpooky".
    static const std::string& Prize();
    // To dusk, or back to day.
    void Fade(bool toDark);

    Ref<CollectionShowcase> m_CollectionShowcase;

private:
    static constexpr Colour FADER_COLOR_TRANSPARENT{0, 0.035f, 0.4f, 0}, FADER_COLOR_VISIBLE{0, 0.035f, 0.4f, 0.5f};
    static constexpr float FADE_DURATION = 1.2f;
    // Seconds until the child is told to tap the bag, and between reminders.
    static constexpr float TAP_BAG_FIRST_HINT_TIME = 2, TAP_BAG_SECOND_HINT_TIME = 20;
    // While the bag is being opened, the prize gets ready here, out of sight.
    static constexpr float HIDDEN_SHOWCASE_PLACE = -3000;

    Routine FadeRoutine(bool toDark);

    // The bag
    void ActivateBag();
    void ResetHintTimer(float seconds);
    void StopHintTimer();
    void OnTapBagHintTimerEnd();
    void OnBagTap();
    void OnLastTap();
    void OnFinalBagPiecePushed();

    // The prize
    void PreloadShowcaseObject();
    void ShowcaseObject();
    void OnShowcaseCancelled();
    Routine WaitAndCompletePayoff();
    void GenerateIcon();
    void AddModelToIcon(const std::string& item);
    void FitModelToIcon();
    Ref<SceneObject> AnchorOf(eGridObjectType type) const;
    void CompletePayoff();

    Ref<Bag> m_Bag;
    // A tinted screen before the scene.
    Ref<MeshRenderer> m_Fader;
    // Burst where the prize lands.
    Ref<ParticleSystem> m_ShelfStars;
    // Where the model of each kind of prize stands on the icon, turned as on its picture.
    Ref<SceneObject> m_TrainPayoffItemAnchor, m_TrackPayoffItemAnchor, m_StuntsPayoffItemAnchor, m_ToyPayoffItemAnchor;
    Ref<SceneObject> m_MultiGridItemAnchor;
    Ref<PemboSprite> m_UnlockedObjectIcon;
    // In place of the icon's picture.
    Ref<SceneObject> m_Model;

    Timer m_TapBagHintTimer;
    Ref<TapHint> m_TapHint;
    StoppableRoutine m_FadeRoutine;
    Vector3 m_InitialShowCasePosition;
    // The child has closed the showcase.
    bool m_ShowcaseCancelled = false;
};
}
