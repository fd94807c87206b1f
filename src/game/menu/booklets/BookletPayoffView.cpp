/*
 * Plays the scene in which a new booklet is won, as a chain in which the end of each tween starts
 * the next step. OnViewLoaded makes the booklet, hangs it into a container and fades the
 * background in; then come Show, Wobble, Hide, FadeOut and Leave. Later steps move the container
 * and not the booklet. Touches are held from MakeBooklet until Leave, and the back key jumps ahead
 * to Hide. The view closes itself once it is the uppermost one.
 */
#include "game/menu/booklets/BookletPayoffView.h"

#include "audio/AudioManager.h"
#include "core/touch/TouchManager.h"
#include "engine/scene/Layers.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/menu/booklets/Booklet.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(BookletPayoffView, m_BookletContainer, m_InitialAnchor, m_ShowAnchor, m_EndAnchor, m_StarParticles, m_SonicBoom,
              m_SonicBoomSprite, m_FaderRenderer)

namespace
{
constexpr const char* BOOKLET_PATH = "Prefabs/Booklet/Booklets/BaseBooklet";
constexpr float BOOKLET_SCALE = 50;
constexpr Vector3 BOOKLET_LEAN{0, 0, -5};
}

void BookletPayoffView::OnCreate()
{
    Super::OnCreate();
    m_SonicBoomTimer.m_IsHandlingPauseManager = true;
}

void BookletPayoffView::OnDestroy()
{
    Super::OnDestroy();
    KillTweens();
}

void BookletPayoffView::KillTweens()
{
    // Tweens are found by what they move, so none has to be kept in a field. Hide needs this too:
    // a flight or wobble left running would pull against the way out and start its own next step.
    Tweens::Kill(m_BookletContainer);
    Tweens::Kill(m_FaderRenderer->SharedMaterial());
}

void BookletPayoffView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    // Without parameters the view shows level 1 of SPOOKY_FOREST.
    MakeBooklet(parameters.Get(PACK_ID_KEY, std::string("SPOOKY_FOREST")), parameters.Get(BOOKLET_LEVEL_KEY, 1));
    Prepare();
    FadeIn();
    FlowManager::HoldBackKey("booklet", this, Bind(this, &BookletPayoffView::Hide));
}

void BookletPayoffView::MakeBooklet(const std::string& packId, int level)
{
    // Held before the prefab is loaded, so Leave has something to release even if there is no
    // booklet. The scene then runs with an empty container.
    TouchManager::Hold("booklet", this);
    const Ref<Booklet> original = Load<Booklet>(BOOKLET_PATH);
    if (!original)
        return;
    m_CurrentBooklet = Instantiate(original, Owner());
    m_CurrentBooklet->InitBooklet(packId, level);
}

void BookletPayoffView::Prepare()
{
    if (m_CurrentBooklet)
    {
        const Ref<SceneObject> booklet = m_CurrentBooklet->Owner();
        GenericFunctions::SetLayerRecursively(booklet, LayerNumber("GUI"));
        booklet->SetLocalAngles(BOOKLET_LEAN);
        // The order matters: the container first goes to where the booklet is, takes it in with
        // its world place kept, and only then moves to the initial anchor. Attached after that
        // move, the booklet would stay behind at a distance from its container.
        m_BookletContainer->SetPosition(booklet->Position());
        booklet->SetLocalScale({BOOKLET_SCALE, BOOKLET_SCALE, BOOKLET_SCALE});
        booklet->AttachKeepingWorld(m_BookletContainer);
        m_CurrentBooklet->ForceTextUpdate();
    }
    m_BookletContainer->SetPosition(m_InitialAnchor->Position());
    m_SonicBoom->SetLocalScale({});
    m_SonicBoomTimer.m_OnUpdate = [this]
    {
        // The ring grows while it fades: at a ratio of 0.5 its scale is 1 in width and height and
        // its alpha 0.5.
        const float ratio = m_SonicBoomTimer.Ratio();
        m_SonicBoom->SetLocalScale(Vector3{2, 2, 1} * ratio);
        m_SonicBoomSprite->SetAlpha(1 - ratio);
    };
    m_SonicBoomTimer.m_OnDone = [this] { m_SonicBoom->SetLocalScale({}); };
    m_FaderRenderer->OwnMaterial()->SetAlpha(0);
    AudioManager::Instance()->PlayMusicClipOnce("RT_Gear_Collection_Payoff");
}

void BookletPayoffView::FadeIn()
{
    FadeTo(m_FaderRenderer->OwnMaterial(), 0.75f, 1).Ease(eEase::OUT_QUAD).OnComplete(this, &BookletPayoffView::Show);
}

void BookletPayoffView::Show()
{
    // Turn and move both take 1 second, but only the move carries the chain on.
    TurnTo(m_BookletContainer, BOOKLET_LEAN, 1);
    MoveTo(m_BookletContainer, m_ShowAnchor->Position(), 1).Ease(eEase::IN_OUT_QUAD).OnComplete(this, &BookletPayoffView::Wobble);
}

void BookletPayoffView::Wobble()
{
    // Two loops there and back make one short swell of 0.3 seconds.
    ScaleTo(m_BookletContainer, 1.2f, 0.15f).Ease(eEase::IN_OUT_QUAD).Loops(2, eLoop::YOYO);
    // Four loops of 1 second swing to 10 degrees and back twice. An even number ends at the angle
    // where it began, and Hide follows after 4 seconds.
    TurnTo(m_BookletContainer, {0, 0, 10}, 1).Ease(eEase::IN_OUT_QUAD).Loops(4, eLoop::YOYO).OnComplete(this, &BookletPayoffView::Hide);
    m_StarParticles->Play();
    m_SonicBoomTimer.Start();
}

// Once, whatever it was doing.
void BookletPayoffView::Hide()
{
    // Reached by the back key as well as by the end of the wobble. The exchange lets the first
    // call through and turns away the rest, so there is one way out only.
    if (std::exchange(m_IsHiding, true))
        return;
    KillTweens();
    m_StarParticles->Stop();
    ScaleTo(m_BookletContainer, 0, 1).Ease(eEase::IN_OUT_QUAD);
    MoveTo(m_BookletContainer, m_EndAnchor->Position(), 1).Ease(eEase::IN_OUT_QUAD).OnComplete(this, &BookletPayoffView::FadeOut);
}

void BookletPayoffView::FadeOut()
{
    FadeTo(m_FaderRenderer->OwnMaterial(), 0, 1).Ease(eEase::OUT_QUAD).OnComplete(this, &BookletPayoffView::Leave);
}

void BookletPayoffView::Leave()
{
    // Released before the wait, so this view no longer holds touches while another lies above it.
    TouchManager::Release("booklet");
    if (!FlowManager::IsInstanceNull())
        Start(CloseWhenUppermost());
}

// A card may have come up above it.
Routine BookletPayoffView::CloseWhenUppermost()
{
    const Ref<FlowManager> flow = FlowManager::Instance();
    // The close action names no view, so it is held back until this one is current and the flow is
    // not busy.
    co_yield Until([this, flow] { return flow->CurrentView() == this && !flow->IsBusy(); });
    flow->TriggerAction(FlowManager::FLOW_ACTION_CLOSE);
}
}
