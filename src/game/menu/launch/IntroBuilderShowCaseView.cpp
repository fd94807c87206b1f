/*
 * Builds the chosen little world, lifts its pieces out of place and lets them drop back while the
 * engine flies in. Opening the view leads to Initialize, which builds, sorts, hides and spawns in
 * that order; from then on routines, tweens and timers drive the show. The four lists of pieces
 * link these steps: sorting fills them, hiding lifts what is in them, and Drop brings it down by
 * the same height. Closing stops the train and its physics, then gives back what the opening
 * changed and notes that the intro may be skipped from now on.
 */
#include "game/menu/launch/IntroBuilderShowCaseView.h"

#include "audio/AudioManager.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "core/time/PauseManager.h"
#include "core/time/StoppableRoutine.h"
#include "engine/render/TrailRenderer.h"
#include "engine/resources/Resources.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/weather/WeatherController.h"
#include "game/menu/launch/IntroTheme.h"
#include "game/stunts/trackside/BaseStation.h"
#include "game/stunts/trackside/StationHandler.h"
#include "game/trains/camera/NavigationCamera.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/saving/SaveManager.h"
#include "ui/cameras/CameraManager.h"
#include "ui/loading/AutoLoader.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIButtonPanel.h"
#include "ui/widgets/sprites/LocalizedAppTitle.h"

namespace game
{
ENGINE_FIELDS(IntroBuilderShowCaseView, m_WhiteRenderer, m_SplashParticles, m_NavigationCamera, m_IntroPathAnchors, m_TitleAnchor,
              m_TitlePresentationAnchor, m_SkipButtonPanel, m_SkipButton, m_SkipButtonEnabler, m_TrainSparkles, m_TrainSnapToGridParticles,
              m_TrailRendererLeft, m_TrailRendererRight)

namespace
{
// The tiles whose pieces are the same in all worlds.
constexpr int NEVER_CHANGING_TILES_IDS[] = {10, 11, 19, 20, 28, 29, 37, 38, 46, 47, 48};
// Each is counted from the splash before it, so they come about 0.4 and 0.8 seconds after the
// first pieces begin to drop. m_SplashParticles needs an entry for each of them, as both are read
// with m_SplashCount.
constexpr float SPLASH_TIMES[] = {0.4f, 0.4f};
// So high above its place each piece waits.
constexpr float HIDDEN_Y_OFFSET = 11;

// A tile that is not in the list counts as part of the theme, so what stands on it drops in the
// later wave.
bool IsNeverChanging(int tile) { return std::ranges::find(NEVER_CHANGING_TILES_IDS, tile) != std::end(NEVER_CHANGING_TILES_IDS); }
}

// Through the screen

void IntroBuilderShowCaseView::OnCreate()
{
    Super::OnCreate();
    m_SplashTimer.m_IsHandlingPauseManager = m_QuitThirdPersonViewTimer.m_IsHandlingPauseManager = true;
}

void IntroBuilderShowCaseView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);
    ReleaseUnused();
}

void IntroBuilderShowCaseView::OnViewOpened()
{
    Super::OnViewOpened();
    Initialize();
    Global::SFXData::SetTrainNavigationSFX(true, true, true);
    Global::SFXData::AdjustTrainNavigationSFXVolume(0, 1);
    AudioManager::Instance()->PlayMusic(Global::MusicData::GetNextDriverModeMusic(), true, 0.6f);
    AudioManager::Instance()->SetMusicAsLooping(true);
}

void IntroBuilderShowCaseView::OnFrame()
{
    m_QuitThirdPersonViewTimer.Update();
    m_SplashTimer.Update();
    // The two timers above are updated in a pause too, as OnCreate has told them to deal with it
    // themselves. This counter has no such help: without the check, a pause would count as time
    // spoken.
    if (!PauseManager::IsPaused())
        m_IntroVoTimeCounter += FrameTime();
}

void IntroBuilderShowCaseView::CloseView(const Parameters& parameters)
{
    // The train is stopped and its physics reset before physics is turned off as a whole. Without
    // a current layout there is no train to stop, but the rest still has to happen.
    if (const Ref<BuilderMode> current = ToolProvider::GetCurrentBuilderMode())
    {
        current->GetTrainController()->CleanUp();
        current->GetTrainController()->SetTargetSpeedWithUIUpdate(0);
        current->GetPhysicsController()->ForceResetPhysicsComponents();
    }
    PhysicsController::SetPhysicsEnabled(false);
    ReleaseUnused();
    Super::CloseView(parameters);
}

void IntroBuilderShowCaseView::OnViewClosed()
{
    Super::OnViewClosed();
    ToolProvider::ResetCurrentTools();
    Global::SFXData::SetTrainNavigationSFX(false, false, true);
    // The counterpart to BuildWorld, which turned this off. Without it, loading in the background
    // would stay off after the intro.
    AutoLoader::SetCanAutoLoadAsync(true);
    // Initialize reads this key to offer the skip, and IntroTheme::PickEngine to choose freely
    // among the engines. As it is written on closing, an intro cut off before that does not count
    // as seen.
    SaveManager::Instance()->Save(SKIP_SAVE_KEY, true);
}

void IntroBuilderShowCaseView::OnDestroy()
{
    Super::OnDestroy();
    StopEverything();
}

void IntroBuilderShowCaseView::StopEverything()
{
    // Routines and tweens call back into this view, so they must end before it goes. KillOf finds
    // the tweens of Drop because each was started with Of(this).
    StopRoutines();
    Tweens::KillOf(this);
    for (auto* const pieces :
         {&m_NeverChangingGridObjects, &m_NeverChangingFreeGridObjects, &m_ThemeBasedGridObjects, &m_ThemeBasedFreeGridObjects})
        pieces->clear();
}

// The world

void IntroBuilderShowCaseView::Initialize()
{
    CameraManager::Instance()->MainCamera()->Owner()->SetActive(false);
    // Until the intro has been closed once, the buttons get no handler here and it plays to its
    // end.
    if (SaveManager::Instance()->Load(SKIP_SAVE_KEY, false))
    {
        m_SkipButtonPanel->Show(false);
        for (const Ref<UIButton>& key : {m_SkipButton, m_SkipButtonEnabler})
            key->ButtonFiredResponse.AddOnce(this, &IntroBuilderShowCaseView::SkipIntro);
    }
    // Each call moves the saved theme on, so it belongs here once per opening. BuildWorld and the
    // pack's sound below need the result.
    m_ChosenTheme = &IntroTheme::TakeNext();
    BuildWorld();

    m_LocalizedAppTitle = Instantiate(Load<LocalizedAppTitle>(LocalizedAppTitle::GetTitleTemplateLocation()), m_TitleAnchor);
    // Until its time has come.
    m_LocalizedAppTitle->Owner()->SetPosition({0, 10000, 0});
    m_LocalizedAppTitle->Show();
    if (const Ref<Camera> other = ToolProvider::SceneTransitionCamera())
        other->Owner()->SetActive(false);

    // Sorting fills the lists that hiding walks through. The other way round nothing would be
    // lifted, and Drop would then take each piece 11 below its place.
    SortGridObjects();
    HideAllGridObjects();
    SpawnTrain();
    // The entry is used as found, so the pack of each theme must be a key of this table.
    BuilderMode::STORE_PACK_NAME_TO_SFX().find(m_ChosenTheme->m_Pack)->second.PlayLoopingSFX(true);
    StartStoppableRoutine(this, StartSequence());
}

void IntroBuilderShowCaseView::BuildWorld()
{
    // Nothing may be missing when it drops into place.
    AutoLoader::SetCanAutoLoadAsync(false);
    m_BuilderMode = BuilderMode::GetEmptyBuilderMode();
    m_BuilderMode->SetNeedRoomEnvironment(false);
    m_BuilderMode->Initialize(m_ChosenTheme->m_MapId, true, true);
    m_BuilderMode->LoadGrid(false, true, true);
    m_BuilderMode->ShowBoard(false);
    // Hung under this view and with its local values reset, the layout sits where the view is.
    m_BuilderMode->Owner()->AttachKeepingLocal(Owner());
    ResetLocalValues(m_BuilderMode->Owner());
    m_BuilderMode->SetBuilderCameraStatus(false);
    m_BuilderMode->InitializeForGameScene(false, 0);

    // It stays off until the last tile of the theme has landed; Drop turns it on again.
    m_BuilderMode->GetWeatherController()->Disable(true);
    const Ref<AmbienceController> ambience = m_BuilderMode->GetAmbienceController();
    // They come with the first piece that falls.
    ambience->DisableShadows();
    // Added before the sky is asked for, so that the event is not missed even if it comes at once.
    ambience->m_OnTransitionToNavigationModeDone.Add(this, &IntroBuilderShowCaseView::OnSkyboxShown);
    ambience->ShowOceanAndSkyBox();
}

void IntroBuilderShowCaseView::SortGridObjects()
{
    const bool isLowEnd = m_BuilderMode->Quality() == Benchmark::eBenchmarkQuality::LOW;
    for (const Ref<GridObject>& piece : m_BuilderMode->SnapGridObjects())
    {
        // A piece without a tile gets into no list, so it is neither lifted nor dropped and stands
        // in its place from the start.
        if (!piece || !piece->AssociatedTile())
            continue;
        (IsNeverChanging(piece->AssociatedTile()->TileIndex()) ? m_NeverChangingGridObjects : m_ThemeBasedGridObjects).push_back(piece);
        if (const Ref<BaseStation> station = piece->GetGridComponent<BaseStation>(); station && isLowEnd)
            station->SetIsStationActive(false);
    }
    const Ref<GridHandler> grid = m_BuilderMode->GetGridHandler();
    // Toys are placed freely, so the tile under their position decides to which wave they belong.
    for (const Ref<GridObject>& toy : m_BuilderMode->FreeGridObjects())
        if (toy)
            (IsNeverChanging(grid->GetTileIndexFromWorldPosition(toy->Owner()->Position())) ? m_NeverChangingFreeGridObjects
                                                                                            : m_ThemeBasedFreeGridObjects)
                .push_back(toy);

    // The first go along the way of the engine, the others from left to right. Those that lie level keep their order.
    const auto sort = [](std::vector<Ref<GridObject>>& pieces, float Vector3::* axis)
    {
        // The map orders by position and, unlike a plain map, keeps pieces with equal keys. Pieces
        // at 4, 1 and 4 come out as 1, 4, 4, with none lost.
        std::multimap<float, Ref<GridObject>> places;
        for (const Ref<GridObject>& piece : pieces)
            places.emplace(piece->Owner()->Position().*axis, piece);
        // There are as many values as pieces, so they fill the vector exactly.
        std::ranges::copy(places | std::views::values, pieces.begin());
    };
    sort(m_NeverChangingGridObjects, &Vector3::z);
    sort(m_NeverChangingFreeGridObjects, &Vector3::z);
    sort(m_ThemeBasedGridObjects, &Vector3::x);
    sort(m_ThemeBasedFreeGridObjects, &Vector3::x);
}

void IntroBuilderShowCaseView::HideAllGridObjects()
{
    // To be done once only: a second round would lift the pieces by 22, and Drop would leave them
    // hanging 11 too high.
    for (const auto* const pieces :
         {&m_NeverChangingGridObjects, &m_NeverChangingFreeGridObjects, &m_ThemeBasedGridObjects, &m_ThemeBasedFreeGridObjects})
        for (const Ref<GridObject>& piece : *pieces)
            piece->Owner()->SetPosition(piece->Owner()->Position() + Vector3{0, HIDDEN_Y_OFFSET, 0});
}

// What waits above would darken the world below it.
void IntroBuilderShowCaseView::TakeShadows()
{
    for (const auto* const pieces :
         {&m_NeverChangingGridObjects, &m_NeverChangingFreeGridObjects, &m_ThemeBasedGridObjects, &m_ThemeBasedFreeGridObjects})
        for (const Ref<GridObject>& piece : *pieces)
            for (const Ref<Renderer>& part : piece->Owner()->GetAllBelow<Renderer>(true))
                if (part->CastsShadow())
                {
                    // Only parts that cast a shadow are noted, so GiveShadow cannot give one to a
                    // part that had none.
                    part->SetCastsShadow(false);
                    m_Shadowless.emplace(piece, part);
                }
}

void IntroBuilderShowCaseView::GiveShadow(Ref<GridObject> piece)
{
    // One piece may have many parts, or none in the map; then the range is empty and nothing
    // happens. Parts that are gone by now are skipped.
    const auto [first, last] = m_Shadowless.equal_range(piece);
    for (const Ref<Renderer>& part : std::ranges::subrange(first, last) | std::views::values)
        if (part)
            part->SetCastsShadow(true);
    m_Shadowless.erase(first, last);
}

Routine IntroBuilderShowCaseView::StartSequence()
{
    // The flight begins 0.5 seconds after this and the first pieces 0.75 later, so both start
    // while this fade of 1.5 seconds still runs.
    if (!m_IsWhiteScreenFadingIn)
        m_WhiteRenderer->Go(1.5f);
    co_yield Seconds(0.5f);
    m_NavigationCamera->SetCameraForIntro(Cast<Engine>(m_GridObjectVehicle->Train()));
    DoTrainFlyIntro();
    co_yield Seconds(0.75f);
    StartStoppableRoutine(this, ShowNeverChangingGridObjects());
    if (const Ref<VoiceoverResource> line = VOController::PlayCustomRandomVoiceover("GAME_INTRO_VIDEO_RANDOM"))
    {
        m_CurrentIntroVoName = VOController::CurrentVoiceOver();
        m_IntroVoDuration = VOController::GetClipLength(m_CurrentIntroVoName);
        // OnFrame has been counting already, so the count starts anew with the line.
        m_IntroVoTimeCounter = 0;
    }
}

Routine IntroBuilderShowCaseView::ShowNeverChangingGridObjects()
{
    StartSplashTimer();
    // Must come before the shadows are enabled, or the pieces still waiting above would cast
    // theirs at once.
    TakeShadows();
    m_BuilderMode->GetAmbienceController()->EnableShadows();
    Drop(m_NeverChangingGridObjects, {4.6f, 0.8f, 0.8f});
    co_yield Seconds(1.5f);
    // The toys start while tiles are still falling. The tiles are done within 4.6 + 0.8 = 5.4
    // seconds, the toys within 1.5 + 3.2 + 0.8 = 5.5, so both waves end nearly together.
    Drop(m_NeverChangingFreeGridObjects, {3.2f, 0.8f, 0.5f});
}

Routine IntroBuilderShowCaseView::ShowThemeBasedMapGridObjects()
{
    Drop(m_ThemeBasedGridObjects, {2.5f, 1, 0.5f, 0.5f});
    co_yield Seconds(1.5f);
    // Here the tiles are done within 3.5 seconds and the toys within 3.75.
    Drop(m_ThemeBasedFreeGridObjects, {1.25f, 1, 0.5f, 0.5f});
}

void IntroBuilderShowCaseView::Drop(const std::vector<Ref<GridObject>>& pieces, const sFall& fall)
{
    for (std::size_t i = 0; i < pieces.size(); ++i)
    {
        const Ref<SceneObject> piece = pieces[i]->Owner();
        // The list is known by its address, so callers must pass the member itself; with a copy
        // the weather would never start.
        const bool isLastOfWorld = &pieces == &m_ThemeBasedGridObjects && i + 1 == pieces.size();
        // The spread is shared out evenly: 10 pieces over 4.6 seconds start 0.46 apart, the last
        // after 4.14. The goal is worked out now, from the height at which the piece waits, so
        // each list may be dropped only once.
        MoveTo(piece, eAlong::Y, piece->Position().y - HIDDEN_Y_OFFSET, fall.m_Seconds)
            .Delay(fall.m_Spread / float(pieces.size()) * float(i))
            .Ease(eEase::OUT_BACK, fall.m_Overshoot, fall.m_Period)
            .Of(this)
            .OnStart([this, piece = pieces[i]] { GiveShadow(piece); })
            .OnComplete(
                [=, this, layout = m_BuilderMode]
                {
                    PlayDropSound(piece->Position());
                    // Now it may snow there.
                    if (isLastOfWorld)
                        layout->GetWeatherController()->Enable(true);
                });
    }
}

// Of the pieces that land together one is heard.
void IntroBuilderShowCaseView::PlayDropSound(Vector3 position)
{
    constexpr double PAUSE = 0.2;
    if (GameTime() - m_LastDropSound < PAUSE)
        return;
    // The time of the last sound heard is kept, not that of the last landing. So a dense row of
    // landings does not fall silent but is heard about every 0.2 seconds.
    m_LastDropSound = GameTime();
    AudioManager::Instance()->PlayTileDroppingSFXAtPosition(position);
}

void IntroBuilderShowCaseView::StartSplashTimer()
{
    m_SplashTimer.m_OnDone = [this] { OnSplashTimerDone(); };
    m_SplashTimer.Start(SPLASH_TIMES[m_SplashCount]);
}

void IntroBuilderShowCaseView::OnSplashTimerDone()
{
    m_SplashParticles[m_SplashCount]->Play();
    // After the first splash the count is 1 and the timer starts again; after the second it is 2
    // and the chain ends, before SPLASH_TIMES would be read past its end.
    if (++m_SplashCount < std::size(SPLASH_TIMES))
        StartSplashTimer();
}
}
