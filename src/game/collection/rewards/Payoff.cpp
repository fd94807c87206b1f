/*
 * Runs the reveal as a chain of events. ActivatePayoffSequence wakes the bag, readies the showcase
 * out of sight and darkens the scene. From then on the bag's events lead: taps restart the hint
 * timer, the last tap ends it, and the final piece brings on the showcase. A routine then waits
 * for the showcase to be closed, puts the icon and perhaps a model in place, and hands over the
 * prize's id. Derived classes choose the showcase, so m_CollectionShowcase may be null and is
 * checked before use.
 */
#include "game/collection/rewards/Payoff.h"

#include "audio/AudioManager.h"
#include "core/extensions/DelegateExtensions.h"
#include "core/extensions/EnumExtensions.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "core/time/PauseManager.h"
#include "game/builder/hints/TapHint.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/collection/rewards/Bag.h"
#include "game/collection/showcases/CollectionShowcase.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "persistence/saving/SaveManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(Payoff, m_Bag, m_Fader, m_ShelfStars, m_TrainPayoffItemAnchor, m_TrackPayoffItemAnchor, m_StuntsPayoffItemAnchor,
              m_ToyPayoffItemAnchor, m_MultiGridItemAnchor, m_UnlockedObjectIcon, m_CollectionShowcase)

namespace
{
// Of the hand that taps it, which also lies before a bag that has grown.
constexpr Vector3 BEFORE_BAG{0, -20, -250};
constexpr const char *FIRST_HINT = "HINT_SURPRISE_PACK_1", *LATER_HINT = "HINT_SURPRISE_PACK_2";
PerRun<bool> s_FirstTapHintVOPlayed;

// What is seen of a thing from where its picture was taken.
Bounds SeenBounds(const SceneObject& thing, const SceneObject& picture)
{
    // Vertices go through world space into that of the picture, so the bounds are in the picture's
    // own units, however the thing is turned or scaled.
    Bounds seen;
    for (const Ref<MeshRenderer>& part : thing.GetAllBelow<MeshRenderer>())
        if (part->SharedMesh())
            for (const sVertex& vertex : part->SharedMesh()->Vertices())
                seen.Add(picture.ToLocal(part->Owner()->ToWorld(vertex.m_Position)));
    return seen;
}
}

const std::string& Payoff::Prize() { return WinnableObjectManager::Instance()->WinnableItem(); }
Ref<SceneObject> Payoff::ShowcasedObject() const { return m_UnlockedObjectIcon->Owner(); }

void Payoff::OnCreate()
{
    Super::OnCreate();
    m_Fader->Owner()->SetActive(false);
    m_UnlockedObjectIcon->Owner()->SetActive(false);
}

void Payoff::OnDestroy()
{
    if (m_CollectionShowcase)
        m_CollectionShowcase->m_OnShowCaseDone.Remove(this, &Payoff::OnShowcaseCancelled);
    m_OnShowcaseCompleted = {};
    Super::OnDestroy();
}

void Payoff::Reset()
{
    StopRoutines();
    StopHintTimer();
    m_Fader->Owner()->SetActive(false);
    if (m_CollectionShowcase)
        m_CollectionShowcase->StopShowcase();
    m_Bag->Reset();
    HideBag();
}

void Payoff::HideBag() { m_Bag->Owner()->SetActive(false); }

void Payoff::ActivatePayoffSequence()
{
    ActivateBag();
    // Done now rather than at the last tap, so that the showcase is set up while the child is
    // still tapping.
    PreloadShowcaseObject();
    Fade(true);
    const Ref<AudioManager> sounds = AudioManager::Instance();
    sounds->StopMusic();
    sounds->SetMusicAsLooping(true);
    sounds->PlayMusic("RT_Bag_Opening_Payoff", true);
}

// The fader

void Payoff::Fade(bool toDark)
{
    // Two fades at once would both write the colour of the same material, so the older one must
    // end first.
    m_FadeRoutine.Stop();
    m_FadeRoutine = StartStoppableRoutine(this, FadeRoutine(toDark));
}

Routine Payoff::FadeRoutine(bool toDark)
{
    const Colour from = toDark ? FADER_COLOR_TRANSPARENT : FADER_COLOR_VISIBLE;
    const Colour to = toDark ? FADER_COLOR_VISIBLE : FADER_COLOR_TRANSPARENT;
    const Ref<Material> dusk = m_Fader->OwnMaterial();
    m_Fader->Owner()->SetActive(true);
    for (float time = 0; time < FADE_DURATION; time += FrameTime())
    {
        // Halfway, at 0.6 of 1.2 seconds, the alpha is 0.25 in either direction. The loop ends
        // before the ratio reaches 1, so the last colour is a little short of the target.
        dusk->SetColour(Lerp(from, to, time / FADE_DURATION));
        co_yield WaitIfPaused();
    }
    if (!toDark)
        m_Fader->Owner()->SetActive(false);
}

// The bag

void Payoff::ActivateBag()
{
    m_Bag->Owner()->SetActive(true);
    m_Bag->Init();
    // These three are taken off again one by one as the bag opens: two at the last tap, the third
    // when the final piece flies.
    m_Bag->m_OnTapDelegate.Add(this, &Payoff::OnBagTap);
    m_Bag->m_OnFinalBagPiecePushedDelegate.Add(this, &Payoff::OnFinalBagPiecePushed);
    m_Bag->m_OnLastTapDelegate.Add(this, &Payoff::OnLastTap);
    m_Bag->Activate();
    ResetHintTimer(TAP_BAG_FIRST_HINT_TIME);
}

void Payoff::OnFrame()
{
    if (PauseManager::IsPaused())
        return;
    m_TapBagHintTimer.Update();
    // The shelves keep quiet while the bag speaks.
    if (m_TapBagHintTimer.IsStarted())
        *Global::VOData::COLLECTION_SHELF_ITEM_TAPPED = true;
}

void Payoff::ResetHintTimer(float seconds)
{
    // This also clears the timer's callback, which is why it is set anew below on every reset.
    StopHintTimer();
    m_TapBagHintTimer.m_IsHandlingPauseManager = true;
    m_TapBagHintTimer.m_OnDone = [this] { OnTapBagHintTimerEnd(); };
    m_TapBagHintTimer.Start(seconds);
}

void Payoff::StopHintTimer()
{
    m_TapBagHintTimer.Stop();
    m_TapBagHintTimer.m_OnDone = {};
    if (m_TapHint)
        m_TapHint->StopHint();
}

void Payoff::OnTapBagHintTimerEnd()
{
    // The exchange returns the old value and leaves true behind, so the first call picks
    // FIRST_HINT and later ones LATER_HINT. The flag is shared by all payoffs.
    VOController::PlayVoiceOver(std::exchange(*s_FirstTapHintVOPlayed, true) ? LATER_HINT : FIRST_HINT);
    if (!m_TapHint)
        m_TapHint = TapHint::MakeFor(Owner());
    m_TapHint->StartHint(m_Bag->Owner()->Position() + BEFORE_BAG);
    // Started directly, as ResetHintTimer would stop the hand that has just appeared. The callback
    // is still set, so without a tap the hint comes after 2 seconds and then every 20.
    m_TapBagHintTimer.Start(TAP_BAG_SECOND_HINT_TIME);
}

void Payoff::OnBagTap()
{
    ResetHintTimer(TAP_BAG_SECOND_HINT_TIME);
    // Only the two hint lines are cut short by a tap; other speech goes on.
    if (const std::string& line = VOController::CurrentVoiceOver(); line == FIRST_HINT || line == LATER_HINT)
        VOController::StopCurrentVoiceOver();
}

void Payoff::OnLastTap()
{
    // OnBagTap has to go along with the timer, since one more call of it would start the reminders
    // again for an opened bag.
    m_Bag->m_OnTapDelegate.Remove(this, &Payoff::OnBagTap);
    m_Bag->m_OnLastTapDelegate.Remove(this, &Payoff::OnLastTap);
    m_Bag->DeactivateTouch();
    StopHintTimer();
}

void Payoff::OnFinalBagPiecePushed()
{
    m_Bag->m_OnFinalBagPiecePushedDelegate.Remove(this, &Payoff::OnFinalBagPiecePushed);
    if (GenericFunctions::IsTutorialOver())
        SaveManager::Instance()->SetFirstRewardEarned(true);
    WinnableObjectManager::Instance()->UpdateIsGameFinished();
    AudioManager::Instance()->StopMusic();
    AudioManager::Instance()->PlayMusicClipOnce("RT_New_Skin_Payoff");
    PlayRewardItemVO();
    ShowcaseObject();
}

// The prize

void Payoff::PreloadShowcaseObject()
{
    // The derived class sets m_CollectionShowcase in here, and leaves it null if it finds none.
    LoadCollectionShowcase();
    if (!m_CollectionShowcase)
        return;
    const Ref<SceneObject> showcase = m_CollectionShowcase->Owner();
    m_InitialShowCasePosition = showcase->Position();
    // Only x changes, so the remembered position is all that ShowcaseObject needs to bring it
    // back.
    showcase->SetPosition({HIDDEN_SHOWCASE_PLACE, m_InitialShowCasePosition.y, m_InitialShowCasePosition.z});
}

void Payoff::ShowcaseObject()
{
    // Must come before both branches: the one without a showcase sets it to true at once, and the
    // waiting routine below relies on that.
    m_ShowcaseCancelled = false;
    if (m_CollectionShowcase)
    {
        m_CollectionShowcase->Owner()->SetPosition(m_InitialShowCasePosition);
        m_CollectionShowcase->m_OnShowCaseDone.Add(this, &Payoff::OnShowcaseCancelled);
        PlayShowCase();
    }
    else
    {
        LogError("Could not find object type (Stunt, Track, Toy) for item : " + Prize());
        // With a showcase, PlayShowCase lifts the dusk; here nothing else would. The call after it
        // stands in for the child closing the showcase, so the sequence still completes with the
        // icon.
        Fade(false);
        OnShowcaseCancelled();
    }
    StartStoppableRoutine(this, WaitAndCompletePayoff());
}

void Payoff::OnShowcaseCancelled()
{
    m_ShowcaseCancelled = true;
    // Taken off at each end and added at each showing, so that one closing is answered once.
    if (m_CollectionShowcase)
        m_CollectionShowcase->m_OnShowCaseDone.Remove(this, &Payoff::OnShowcaseCancelled);
    m_Bag->HideBag();
    m_Bag->StopOverallParticles();
}

Routine Payoff::WaitAndCompletePayoff()
{
    // Even a showcase that is closed at once, or was not there, gets this one second before the
    // icon comes.
    co_yield Seconds(1);
    while (!m_ShowcaseCancelled)
        co_yield WaitIfPaused();
    GenerateIcon();
    // Then all of it can be seen.
    co_yield NextFrame();
    FitModelToIcon();
    CompletePayoff();
}

void Payoff::CompletePayoff()
{
    if (m_CollectionShowcase)
        m_CollectionShowcase->StopShowcase();
    SafeInvoke(m_OnShowcaseCompleted, Prize());
}

void Payoff::GenerateIcon()
{
    // May be the name of a part. Picture and model both use it, while CompletePayoff reports the
    // whole prize.
    const std::string item = IconName(Prize());
    m_UnlockedObjectIcon->Owner()->SetActive(true);
    if (const Ref<PemboSpriteAtlasData> atlas = GenericFunctions::GetAtlasDataForItem(item))
        m_UnlockedObjectIcon->SwitchCollectionAndSprite(atlas, item);
    // During the tutorial only a train gets a model; other prizes keep their picture.
    if (GenericFunctions::IsTutorialOver() || CollectionData::GetTrayFromItem(item) == eGridObjectType::TRAIN)
        AddModelToIcon(item);
}

Ref<SceneObject> Payoff::AnchorOf(eGridObjectType type) const
{
    switch (type)
    {
    case eGridObjectType::TRAIN:
        return m_TrainPayoffItemAnchor;
    case eGridObjectType::TRACK:
        return m_TrackPayoffItemAnchor;
    case eGridObjectType::STUNT:
        return m_StuntsPayoffItemAnchor;
    case eGridObjectType::TOY:
        return m_ToyPayoffItemAnchor;
    default:
        // No anchor means no model: AddModelToIcon then leaves the picture on.
        return {};
    }
}

// The real toy flies to its shelf, not its picture.
void Payoff::AddModelToIcon(const std::string& item)
{
    const eGridObjectType type = CollectionData::GetTrayFromItem(item);
    Ref<SceneObject> anchor = AnchorOf(type);
    if (!anchor)
        return;
    // Only the renderer is switched off. The icon's object still carries the model, and
    // FitModelToIcon still reads the width of its mesh.
    m_UnlockedObjectIcon->GetMeshRenderer()->SetEnabled(false);
    const Ref<GridObject> model = type == eGridObjectType::TRAIN
                                      ? Ref<GridObject>(GridObjectVehicle::SpawnTrain(AssetNameToEnum(item)))
                                      : BuilderItemLoader::LoadGridObject(item, CollectionData::GetTemplatePathFromTrayType(type));
    if (!model)
        return;
    // This overrides the anchor chosen by type, and has to happen before the model is attached.
    if (Cast<MultiGridObject>(model))
        anchor = m_MultiGridItemAnchor;
    m_Model = model->Owner();
    m_Model->AttachKeepingLocal(anchor);
    GenericFunctions::SetLayerRecursively(m_Model, anchor->Layer());
    ResetLocalValues(m_Model);
    // Its picture shows the hoop, which is seen from the edge when it is turned as the others.
    if (item.starts_with("FireHoop"))
        m_Model->SetLocalAngles({0, -50, 0});
    // No picture has it.
    if (const Ref<TerrainComponent> ground = model->GetTerrainComponent())
        ground->Owner()->SetActive(false);
    const Vector3 place = anchor->LocalPosition();
    const Ref<SceneObject> icon = m_UnlockedObjectIcon->Owner();
    // Moves the icon back by the anchor's offset, so that the model and not the icon stands at the
    // old place. With an unscaled icon and an anchor at (10, 5), the icon goes 10 left and 5 down.
    // Depth stays as it is.
    icon->SetPosition(icon->Position() - Vector3{place.x, place.y, 0});
}

// It lands on its picture, which stands on the shelf: as large, and upright on the same place.
void Payoff::FitModelToIcon()
{
    // Of a picture: what is clear on both sides together, and the most that a thing takes of its height.
    constexpr float CLEAR = 20, HIGHEST = 142;
    if (!m_Model)
        return;
    const Ref<SceneObject> icon = m_UnlockedObjectIcon->Owner();
    const float width = m_UnlockedObjectIcon->GetMeshRenderer()->SharedMesh()->LocalBounds().Size().x;
    // Measured as it will look in flight. In a picture 200 wide, a model of 400 by 100 counts as
    // 340 by 85; the width allows 180 / 340 = 0.53 and the height 142 / 85 = 1.67, so it is scaled
    // to 0.53. The 1 in the list keeps small models from being enlarged.
    const Vector3 size = SeenBounds(*m_Model, *icon).Size() * FLYING_SCALE;
    m_Model->SetLocalScale(Vector3{1, 1, 1} * std::min({1.0f, (width - CLEAR) / size.x, HIGHEST / size.y}));
    // Measured again, because the new scale has moved the edges. A centre at x = 12 and a lowest
    // point at y = -30 shift the model 12 left and 30 up, so that it stands on the icon's origin.
    const Bounds seen = SeenBounds(*m_Model, *icon);
    m_Model->SetPosition(m_Model->Position() - icon->DirectionToWorld({seen.Centre().x, seen.m_Min.y, 0}));
}
}
