// What shines on the tabs: engines that come home, trays that are complete, toys that wait below a tab.

#include "game/builder/tray/TrayTabsController.h"

#include "core/extensions/ListExtensions.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/tray/CustomToggleButtonGroup.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/pieces/ToyGridObject.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/buttons/UIToggleButton.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
namespace
{
constexpr Vector3 TAB_LIGHT_IPAD_POS{0, 55, 0.04f}, TAB_LIGHT_IPHONE_POS{-55, -5.8f, 5};
constexpr float TAB_MOVE_OUT_OFFSET = 27;
// Of an engine's flight home.
constexpr float STEP_SECONDS = 0.33f;
}

// One light serves both the engines and a complete tray, so it is hung below whichever tab needs
// it. Its alpha is set back to 1 because both uses end by fading it to 0.
void TrayTabsController::PlaceTabLight(Ref<SceneObject> parent)
{
    const Ref<SceneObject> light = m_AppearingTabLight->Owner();
    light->AttachKeepingWorld(parent);
    // Attaching keeps the place in the world, so without this the light would stay where its last
    // tab was.
    light->SetLocalPosition(Global::Device::HasTabletLayout() ? TAB_LIGHT_IPAD_POS : TAB_LIGHT_IPHONE_POS);
    light->SetActive(true);
    m_AppearingTabLight->OwnMaterial()->SetAlpha(1);
}

// Engines

void TrayTabsController::TrainAppearing(const std::vector<std::string>& ids)
{
    // The list is a queue, with the engine in flight at its front. Ids that come during a flight
    // only join the end; a launch is made here when no tween runs, and OnTrainAppeared launches
    // the rest one by one.
    for (const std::string& id : ids)
        AddIfNewAndValid(m_AppearingTrainIds, id);
    if (!m_AppearingTrainIds.empty() && m_AppearingTrainTween.IsOver())
        LaunchAppearingTrain();
}

// The queue must not be empty, as its front names the sprite. One engine takes about 1.32 seconds:
// 0.33 to grow, 0.33 to wobble and 0.66 to shrink in FlyIntoTab.
void TrayTabsController::LaunchAppearingTrain()
{
    const Ref<SceneObject> icon = m_AppearingTrainSprite->Owner();
    icon->SetLocalAngles({});
    icon->SetLocalPosition({});
    m_AppearingTrainSprite->SwitchSprite(m_AppearingTrainIds.front());
    icon->SetLocalScale({});
    icon->SetActive(true);
    m_AppearingTrainTween = Sequence()
                                .Append(ScaleTo(icon, 1, STEP_SECONDS))
                                .Append(PunchTurn(icon, {0, 0, 25}, STEP_SECONDS, 10, 1))
                                .OnComplete(this, &TrayTabsController::FlyIntoTab);
}

void TrayTabsController::FlyIntoTab()
{
    const Ref<SceneObject> icon = m_AppearingTrainSprite->Owner();
    // While a bag comes, the tabs are away: it shrinks where it is.
    if (const Ref<SceneObject> tab = m_ToggleButtonGroup->ToggleOf(TRAY_ID_TO_BUTTON_ID.at(eGridObjectType::TRAIN))->Owner();
        tab->IsActive())
    {
        LightUpTab(tab);
        MoveTo(icon, m_AppearingTrainEndAnchor->Position(), STEP_SECONDS);
    }
    // Shrinking takes twice as long as the move, so the icon reaches the tab before it is gone.
    // The end of the shrinking moves the queue on, whether there was a tab to fly to or not.
    m_AppearingTrainTween = ScaleTo(icon, 0, 2 * STEP_SECONDS).OnComplete(this, &TrayTabsController::OnTrainAppeared);
}

void TrayTabsController::LightUpTab(Ref<SceneObject> tab)
{
    constexpr float GROW_SECONDS = 0.5f, TURN_SECONDS = 2;
    PlaceTabLight(tab);
    m_HighLightAppearingTab->Owner()->SetActive(true);
    m_HighLightAppearingTab->OwnMaterial()->SetAlpha(1);

    // The light of an earlier engine may still turn or be on its way out; killed here, it cannot
    // switch off what is being lit now.
    m_AppearingLightTween.Kill();
    // EndOfTrainAppearing shrinks this to 0, so it needs its full size again.
    m_GodLight->SetLocalScale({1, 1, 1});
    m_AppearingTrainSet->SetLocalScale({});
    m_AppearingTrainSet->SetActive(true);
    ScaleTo(m_AppearingTrainSet, 1, GROW_SECONDS);
    m_AppearingLightTween = TurnBy(m_GodLight, {0, 0, 361}, TURN_SECONDS).Ease(eEase::LINEAR).Forever(eLoop::INCREMENTAL);
}

void TrayTabsController::OnTrainAppeared()
{
    // The engine leaves the queue only after its flight, so the same id reported during the flight
    // is still found there and not queued again.
    if (!m_AppearingTrainIds.empty())
        m_AppearingTrainIds.erase(m_AppearingTrainIds.begin());
    if (m_AppearingTrainIds.empty())
        EndOfTrainAppearing();
    else
        LaunchAppearingTrain();
}

void TrayTabsController::EndOfTrainAppearing()
{
    constexpr float SHRINK_SECONDS = 0.1f;
    // Nothing shines when all came home while the tabs were away.
    if (!m_AppearingTrainSet->IsActiveSelf())
        return;
    m_AppearingLightTween.Kill();
    // The rays shrink first and the whole set after them, 0.1 seconds each, before the glow on the
    // tab fades. As the sequence is kept in m_AppearingLightTween, an engine that comes meanwhile
    // can end it through LightUpTab.
    m_AppearingLightTween = Sequence()
                                .Append(ScaleTo(m_GodLight, 0, SHRINK_SECONDS))
                                .Append(ScaleTo(m_AppearingTrainSet, 0, SHRINK_SECONDS))
                                .OnComplete(this, &TrayTabsController::HideAppearingLights);
}

void TrayTabsController::HideAppearingLights()
{
    constexpr float FADE_SECONDS = 0.25f;
    m_AppearingTrainSet->SetActive(false);
    FadeTo(m_AppearingTabLight->OwnMaterial(), 0, FADE_SECONDS);
    // Both fades last 0.25 seconds, and the end of this one switches off both objects.
    m_AppearingLightTween = FadeTo(m_HighLightAppearingTab->OwnMaterial(), 0, FADE_SECONDS)
                                .OnComplete(
                                    [this]
                                    {
                                        m_HighLightAppearingTab->Owner()->SetActive(false);
                                        m_AppearingTabLight->Owner()->SetActive(false);
                                    });
}

// A complete tray

void TrayTabsController::ShowTabBackLight(bool isPayoff, std::function<void()> onPayoffComplete)
{
    constexpr float DELAY = 0.5f, PAYOFF_SECONDS = 1, SECONDS = 0.25f, MOVE_SECONDS = 0.75f;
    // The id of the pressed button serves as the index of its anchor and its transform, so these
    // lists must follow the order of the ids. The cast turns a negative id into a huge index,
    // which at() refuses.
    const std::size_t pressed = std::size_t(m_ToggleButtonGroup->PressedButtonId());
    PlaceTabLight(m_TabAnchors.at(pressed));
    if (Global::Device::HasTabletLayout())
        MoveLocalTo(m_ButtonTransforms.at(pressed), eAlong::Y, TAB_MOVE_OUT_OFFSET, MOVE_SECONDS);
    // A callback is kept only for a payoff. One still waiting from an earlier call is replaced and
    // will not be called.
    m_OnPayoffComplete = isPayoff ? std::move(onPayoffComplete) : nullptr;
    m_FadeTweener.Kill();
    // With the delay the light is out after 1.5 seconds for a payoff and after 0.75 otherwise,
    // which is just as long as the tab takes to move out.
    m_FadeTweener = FadeTo(m_AppearingTabLight->OwnMaterial(), 0, isPayoff ? PAYOFF_SECONDS : SECONDS)
                        .Delay(DELAY)
                        .OnComplete(this, &TrayTabsController::OnBackLightGone);
}

void TrayTabsController::OnBackLightGone()
{
    m_AppearingTabLight->Owner()->SetActive(false);
    if (Global::Device::HasTabletLayout())
        for (const Ref<SceneObject>& tab : m_ButtonTransforms)
        {
            // A move still running would write its own position over the one set here. All tabs
            // are put back, since the pressed one may have changed meanwhile.
            Tweens::Kill(tab);
            tab->SetLocalPosition({tab->LocalPosition().x, 0, tab->LocalPosition().z});
        }
    RefreshTabPanels();
    // The callback is taken out of its field before the call, so it runs once, and a new payoff
    // that it starts itself is not wiped out.
    if (const auto call = std::exchange(m_OnPayoffComplete, nullptr))
        call();
}

// A tab in the way

void TrayTabsController::CheckAndHidePanelOverlap(eGridObjectType tabId)
{
    // A check that is still waiting for the same tab goes on; restarting it at each call would
    // begin its wait again. A finished one is done anew.
    if (m_CheckedTab == tabId && !m_OverlapCheck.IsOver())
        return;
    m_OverlapCheck.Stop();
    m_TabFade.Kill();
    // The tab checked last may be half transparent, so it gets its full alpha back, also when it
    // is the same tab. The fade has to be killed before, or it would go on writing over that.
    if (const Ref<PemboSprite> last = TabSprite(std::exchange(m_CheckedTab, tabId)))
        last->SetAlpha(1);
    m_OverlapCheck = Start(FadeTabOverToy(tabId));
}

Routine TrayTabsController::FadeTabOverToy(eGridObjectType tabId)
{
    constexpr float FADE_ALPHA = 0.5f, FADE_SECONDS = 1;
    // Asked again after each wait, since the builder mode can have gone or changed while the
    // routine slept.
    const auto blueprint = []
    {
        const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
        return builderMode && builderMode->IsBlueprint() ? builderMode : nullptr;
    };
    // Looks once a frame until a ghost is visible; leaving the blueprint also ends the wait, and
    // then the routine.
    while (blueprint() && blueprint()->VisibleGhostObjects().empty())
        co_yield NextFrame();
    if (!blueprint())
        co_return;
    // They grow first.
    co_yield Seconds(1);
    const Ref<PemboSprite> tab = TabSprite(tabId);
    // The tab goes to half alpha within a second and stays so until the next
    // CheckAndHidePanelOverlap.
    if (tab && blueprint() && CoversToy(tabId))
        m_TabFade = Animate(
                        tab, [tab] { return tab->Alpha(); }, [tab](float alpha) { tab->SetAlpha(alpha); }, FADE_ALPHA, FADE_SECONDS)
                        .Ease(eEase::LINEAR);
}

bool TrayTabsController::CoversToy(eGridObjectType tabId) const
{
    constexpr float RADIUS = 0.5f, LENGTH = 100;
    // There must be a builder mode; FadeTabOverToy makes sure of that right before the call.
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    const Ref<UIToggleButton> tab = m_ToggleButtonGroup->ToggleOf(TRAY_ID_TO_BUTTON_ID.at(tabId));
    // The tab and the board are seen by different cameras. The tab's place becomes a screen point
    // through the one, and that point a ray through the other, along which a ball of radius 0.5 is
    // sent up to 100 units onto the board.
    const Vector3 point = CameraManager::Instance()->GUICamera()->WorldToScreen(tab->Owner()->Position());
    const auto hit = Physics::SphereCast(builderMode->GetBuilderCamera()->GetCamera()->ScreenRay(point), RADIUS, LENGTH,
                                         LayerMask({Global::PhysicsData::Terrain, Global::PhysicsData::ToyTrigger}));
    if (!hit)
        return false;
    const Ref<SceneObject> object = hit->m_Collider->Owner();
    // A toy's trigger settles the question at once. A hit on the ground says only which tile lies
    // below the tab, and that is compared with the tiles of the ghosts.
    if (object->Layer() == Global::PhysicsData::ToyTrigger)
        return bool(object->GetAbove<ToyGridObject>());

    const Ref<TerrainComponent> ground = object->GetAbove<TerrainComponent>();
    const Ref<GridHandler> board = builderMode->GetGridHandler();
    // A place off the board has no tile. For the ground this means false before the ghosts are
    // looked at, so two places off the board do not pass for the same tile.
    const auto tileOf = [&](Vector3 place)
    { return board->IsPointWithinGridBound(place, false) ? board->GetTileFromWorldPosition(place) : nullptr; };
    const Ref<Tile> tile = ground ? tileOf(ground->Owner()->Position()) : nullptr;
    return tile && std::ranges::any_of(builderMode->VisibleGhostObjects(), [&](const Ref<GridObject>& ghost)
                                       { return Cast<ToyGridObject>(ghost) && tileOf(ghost->Owner()->Position()) == tile; });
}
}
