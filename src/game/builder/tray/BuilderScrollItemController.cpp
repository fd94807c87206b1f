/*
 * Fills the tray's row with the things that can be had in the chosen tray, and runs it from frame
 * to frame. PopulateScrollData clears the old row, picks the names, makes an entry for each, and
 * then sets the width, the way of scrolling and the blueprint marks, in that order. OnFrame drives
 * the hint timers and, among the grounds, hands the one in the middle to the painter. Touches and
 * scrolling come in through the notification methods, which put hints off or stop them and snap
 * the grounds into place. TrayState is asked anew each time for the tray that is shown.
 */
#include "game/builder/tray/BuilderScrollItemController.h"

#include "audio/PlaySound.h"
#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "core/notifications/Notification.h"
#include "core/time/PauseManager.h"
#include "engine/render/MeshRenderer.h"
#include "game/builder/BlueprintNeeds.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/hints/AnimatedHandPathHint.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/BuilderDraggableItemContainer.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/TerrainPainterDragHint.h"
#include "game/builder/tray/TrayState.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/trains/driving/TrainController.h"
#include "ui/cameras/RepositionToResizeCam.h"
#include "ui/loading/AutoLoader.h"
#include "ui/widgets/lists/DraggableItemContainerManager.h"
#include "ui/widgets/lists/ScrollBehaviour.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollTouchController.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(BuilderScrollItemController, m_HintLoader, m_TerrainPainterHintLoader, m_PainterModeTrayBackground, m_DataItemTemplate,
              m_AppearingParticlesSystemLoader, m_LeftLimitRepositionToCam, m_RightLimitRepositionToCam, m_SwipeHint)

namespace
{
using eTray = eGridObjectType;

// Stands for skins that can't be had yet.
constexpr const char* LOCKED_SKIN_SPRITE_NAME = "SkinLocked";
constexpr const char* SPARKLES = "TrainAppearing";
constexpr float ENGINE_TRAY_PADDING = 75, OTHER_TRAY_PADDING = 45;

// A few grounds make a short row around the middle: so far it reaches to both sides.
constexpr auto WEATHER_TRAY_LIMITS_PER_CONTAINERS_IPHONE =
    MakeFixedMap<int, float>({{2, 150.0f}, {3, 225.0f}, {4, 300.0f}, {5, 350.0f}, {6, 475.0f}, {7, 525.0f}, {8, 600.0f}, {9, 675.0f}});
constexpr int MOST_IN_SHORT_ROW_IPAD = 6;

// Compares by content, so it serves lists of strings and of string views alike.
bool Has(const auto& list, const std::string& name) { return std::ranges::find(list, name) != list.end(); }

// As the file has them.
std::vector<std::string> NamesOf(eTray tray)
{
    const char* const key = Global::TrayItemData::TRAYS_DEFINITION_KEYS.at(tray);
    std::vector<std::string> names;
    // An entry that isn't a string is logged and passed over; the others still make up the tray.
    // Repeats are still in the result.
    for (const JsonValue& value : Global::Utilities::JsonUtilities::GetArrayListFromJson(Global::TrayItemData::TRAYS_DEFINITION_PATH, key))
        if (const std::string* const name = value.As<std::string>())
            names.push_back(*name);
        else
            LogError(std::string("the tray \"") + key + "\" lists something that is no name");
    if (names.empty())
        LogError(std::string("nothing lies in the tray \"") + key + "\"");
    return names;
}

// Whether the tutorial offers it at the moment.
bool IsOfferedByTutorial(eTray tray, const std::string& name)
{
    using Global::FTUXData;
    const bool hasTutorial = bool(ToolProvider::GetBuilderModeFtuxController());
    // Without a tutorial controller the first step is assumed, so the saved step is read only
    // while there is one.
    const auto step = hasTutorial ? PlayState::Now().m_TutorialStep : eBuilderModeFTUXType::FIRST_PLACE_TRACKS;
    const auto ofStep = tray == eTray::TRACK ? FTUXData::FTUX_TYPE_TO_TRACK_TRAY_ITEMS(step) : std::span<const std::string_view>();
    // A step's own list takes the place of the tray's list, it doesn't add to it. Only the track
    // tray has such lists; where the list is empty, the general one counts.
    return Has(ofStep.empty() ? FTUXData::FTUX_TRAY_ITEMS(tray) : ofStep, name);
}
}

void BuilderScrollItemController::OnCreate()
{
    Super::OnCreate();
    // A loader set in the editor has precedence; otherwise the first one found below the tray is
    // taken.
    if (!m_HintLoader)
        m_HintLoader = Owner()->GetBelow<AutoLoader>(true);
    // The hints arrive later, through OnNotify. Until then m_Hint and m_PainterHint are null,
    // which is why their users check them.
    for (const Ref<AutoLoader>& loader : {m_HintLoader, m_TerrainPainterHintLoader})
        if (loader)
            loader->RegisterObserver(this);
    // The timers don't run by themselves: OnFrame moves them on.
    m_HintTimer.m_IsHandlingPauseManager = m_TrayScrollHintTimer.m_IsHandlingPauseManager = true;
    m_HintTimer.m_OnDone = [this] { PlayHint(); };
    m_TrayScrollHintTimer.m_OnDone = [this] { OnTrayScrollHintTimerDone(); };
    // The limits must be fitted to the camera before their places are noted, since
    // UpdateScrollerLimits goes back to these places for each new row.
    m_LeftLimitRepositionToCam->Refresh(true);
    m_RightLimitRepositionToCam->Refresh(true);
    m_InitialLeftLimitLocalPosition = m_BeginClippingPoint->LocalPosition();
    m_InitialRightLimitLocalPosition = m_EndClippingPoint->LocalPosition();
}

// Their loader hangs below the row, and is created after it.
void BuilderScrollItemController::OnStart()
{
    Super::OnStart();
    // Sparkle uses these in turn, so up to three engines can be greeted at the same time. One that
    // fails to load is left out.
    for (int i = 0; i < 3 && m_AppearingParticlesSystemLoader; ++i)
        if (const Ref<SceneObject> sparkles =
                m_AppearingParticlesSystemLoader->LoadAndAssignAssetAsChildren(SPARKLES, m_AppearingParticlesSystemLoader->Owner()))
            m_AppearingParticles.push_back(sparkles->Get<ParticleSystem>());
}

void BuilderScrollItemController::OnDestroy()
{
    // The loaders may outlive the tray and must not go on telling it about what they load.
    for (const Ref<AutoLoader>& loader : {m_HintLoader, m_TerrainPainterHintLoader})
        if (loader)
            loader->UnregisterObserver(this);
    Super::OnDestroy();
}

void BuilderScrollItemController::Initialize(bool force)
{
    if (m_IsInitialized && !force)
        return;
    Super::Initialize(force);
    m_ScrollBehaviour->SetHandlingPauseManager(true);
}

// Slots

void BuilderScrollItemController::CreateItemContainer(const std::string& name)
{
    // Only a draggable row gets the slots that BuilderItemContainers looks for. With the plain
    // ones of the base class that list stays empty, and all that walks it does nothing.
    if (!m_ItemContainerIsDraggable)
        return Super::CreateItemContainer(name);
    const Ref<SceneObject> parent = m_ItemContainersManager ? m_ItemContainersManager->Owner() : Owner();
    AddItemContainer(World::Current().Create(name, parent)->AddComponent<BuilderDraggableItemContainer>());
}

// A new list at each call, in the order of the row. The loops over it keep their own copy, even if
// slots are replaced meanwhile.
std::vector<Ref<BuilderDraggableItemContainer>> BuilderScrollItemController::BuilderItemContainers() const
{
    std::vector<Ref<BuilderDraggableItemContainer>> slots;
    for (const Ref<SceneObject>& slot : m_ItemContainers)
        if (const auto container = slot->Get<BuilderDraggableItemContainer>())
            slots.push_back(container);
    return slots;
}

std::vector<Ref<BuilderScrollDataItem>> BuilderScrollItemController::BuilderItems() const
{
    std::vector<Ref<BuilderScrollDataItem>> items;
    // There are no items before the scroll data exists.
    if (m_ScrollData)
        for (const Ref<ScrollDataItem>& item : m_ScrollData->ComponentList())
            items.push_back(Cast<BuilderScrollDataItem>(item));
    return items;
}

// What lies in the row

std::vector<std::string> BuilderScrollItemController::GetAvailableSortedNames(const PemboSpriteAtlasData& atlas) const
{
    // Before any tray is chosen, the names are those of the track tray.
    const eTray shown = TrayState::Now().m_Shown, tray = shown == eTray::NONE ? eTray::TRACK : shown;
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    const bool isTutorialOver = GenericFunctions::IsTutorialOver();
    // Prizes that still lie in the bag are kept out of the row. In the tutorial and among the
    // engines the bag isn't looked at.
    const std::vector<std::string> inBag =
        isTutorialOver && tray != eTray::TRAIN ? WinnableObjectManager::Instance()->BaggedItems() : std::vector<std::string>();

    std::vector<std::string> names;
    for (const std::string& name : NamesOf(tray))
    {
        // What has no picture in the atlas is skipped without a word, so a name in the file alone
        // doesn't bring a thing into the tray.
        if (!atlas.Has(name) || (!isTutorialOver && !IsOfferedByTutorial(tray, name)))
            continue;
        // Engines go by their unlocking alone and need no builder mode. Everything else is dropped
        // here when there is none, and the next check relies on that when it uses builderMode.
        if (tray == eTray::TRAIN ? !GenericFunctions::IsTrainSkinUnlocked(name) : !builderMode || Has(inBag, name))
            continue;
        if (tray != eTray::TRAIN && builderMode->IsBlueprint() && !Has(BlueprintNeeds::SortedGridItems(tray), name))
            continue;
        AddIfNewAndValid(names, name);
    }
    return names;
}

// Replaces the whole row. Without an atlas the row becomes empty, but the settings are still made
// for the tray that is shown.
void BuilderScrollItemController::PopulateScrollData(Ref<PemboSpriteAtlasData> atlas)
{
    ClearData();
    if (atlas)
        for (const std::string& name : GetAvailableSortedNames(*atlas))
            AddEntry(name, atlas);
    const eTray tray = TrayState::Now().m_Shown;
    const bool isOfGrounds = tray == eTray::TERRAIN;
    // Needs the final number of entries, as the limits depend on it.
    UpdateScrollerLimits(m_ScrollData->Count());
    SetFixedPadding(tray == eTray::TRAIN ? ENGINE_TRAY_PADDING : OTHER_TRAY_PADDING);
    m_ScrollData->Initialization(true);
    // The row is laid out once with its new entries, before CanGoRound and IsScrollable are asked
    // about it, and once more below, when the flags that follow from them are set.
    ResetScrollController();

    // One that goes round begins with its first in the middle. Covers hide the ends of a short row of grounds.
    m_IsLoopable = isOfGrounds || CanGoRound();
    const bool isOfTutorial = isOfGrounds && !GenericFunctions::IsTutorialOver();
    // The row starts at its left end unless it can scroll and goes round, or shows the grounds of
    // the tutorial. A row of grounds too short to scroll starts at the left end once the tutorial
    // is over.
    m_FirstItemAtBegin = !(IsScrollable() && m_IsLoopable) && !isOfTutorial;
    // Grounds snap to the middle, and OnFrame takes this flag as the sign that the tray paints.
    m_ShouldUpdateItemSize = m_SnapItems = isOfGrounds;
    ResetScrollController();

    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // The new entries know nothing yet of the engines on the grid. In other trays this call does
    // nothing.
    if (builderMode)
        UpdateTrainIconAvailabilities(builderMode->GetTrainController()->EnginesOnGridIds());
    // The camera is watched from the first filling that has a builder mode. Until then the flag
    // isn't touched, so a later filling still does it, and only once.
    if (builderMode && !std::exchange(m_IsInit, true))
        RegisterObserver(builderMode->GetBuilderCamera());
    if (m_PainterModeTrayBackground)
        m_PainterModeTrayBackground->SetEnabled(isOfGrounds);
    // Last, because it marks the new entries and may scroll the finished row.
    UpdateTrayForBlueprintMode();
}

void BuilderScrollItemController::AddEntry(const std::string& name, Ref<PemboSpriteAtlasData> atlas)
{
    const Ref<BuilderScrollDataItem> item = Instantiate(m_DataItemTemplate);
    // The placeholder for locked skins is the only entry that is made locked. The id in the tray
    // and the real id are the same here.
    item->Initialize(name, atlas, name == LOCKED_SKIN_SPRITE_NAME, name);
    item->Owner()->AttachKeepingWorld(m_ScrollData->Owner());
    m_ScrollData->ComponentList().push_back(item);
}

void BuilderScrollItemController::ClearData()
{
    // A hint may be holding one of the slots that are about to go, and sparkles may hang below the
    // pictures, so both are seen to before anything is destroyed.
    StopHint(false);
    ResetParticlesParents();
    // The list is emptied before its entries are destroyed, so whoever asks for the items
    // meanwhile finds none that are going.
    for (const Ref<ScrollDataItem>& item : std::exchange(m_ScrollData->ComponentList(), {}))
        if (item)
            Destroy(item->Owner());
    // With the pictures that they show. A finger that still moves on one would pull its piece out, and leave a dead slot in the tray.
    for (const Ref<SceneObject>& slot : std::exchange(m_ItemContainers, {}))
    {
        slot->Get<ItemContainer>()->GetTouchHandler().CancelAllTouches();
        Destroy(slot);
    }
}

void BuilderScrollItemController::UpdateScrollerLimits(int count)
{
    // Back to full width first, or a row would keep the narrow limits of the grounds that were
    // shown before it.
    m_BeginClippingPoint->SetLocalPosition(m_InitialLeftLimitLocalPosition);
    m_EndClippingPoint->SetLocalPosition(m_InitialRightLimitLocalPosition);
    MoveCovers(0);
    // Only grounds are narrowed. With the tablet layout seven or more of them keep the full width.
    if (TrayState::Now().m_Shown != eTray::TERRAIN || (Global::Device::HasTabletLayout() && count > MOST_IN_SHORT_ROW_IPAD))
        return;
    // Zero stands for a number of grounds that the table doesn't have, such as 1 or 10; the full
    // width stays then.
    const float reach = GetValue(WEATHER_TRAY_LIMITS_PER_CONTAINERS_IPHONE, count);
    if (reach == 0)
        return;
    const auto move = [](const Ref<SceneObject>& point, float x)
    { point->SetLocalPosition({x, point->LocalPosition().y, point->LocalPosition().z}); };
    move(m_BeginClippingPoint, -reach);
    move(m_EndClippingPoint, reach);
    // Whole grounds are seen. Of an even number, the last may lie on either side.
    constexpr float STEP = 195, HALF_GROUND = 75;
    // With five grounds the outermost middles lie 2 * 195 = 390 away, and their edges at 465. The
    // limit is at 350, so each cover moves 115 outwards.
    MoveCovers(float(count / 2) * STEP + HALF_GROUND - reach);
}

// The distance is measured from the clipping point that the cover hangs on, so 0 puts it right at
// that point. The left one moves to negative x, and a point without a cover is passed over.
void BuilderScrollItemController::MoveCovers(float outwards)
{
    for (const auto& [point, x] : {std::pair(m_BeginClippingPoint, -outwards), std::pair(m_EndClippingPoint, outwards)})
        if (const Ref<SceneObject> cover = point->Child("Cover"))
            cover->SetLocalPosition({x, cover->LocalPosition().y, cover->LocalPosition().z});
}

// From frame to frame

void BuilderScrollItemController::OnFrame()
{
    Super::OnFrame();
    // While paused or in AR mode neither the hint timers nor the painter are touched.
    if (PauseManager::IsPaused() || PlayState::Now().m_Mode == eGameMode::AR_MODE)
        return;
    m_HintTimer.Update();
    m_TrayScrollHintTimer.Update();
    // As soon as the grounds are hidden or another tray is shown, the painter is stopped, so a
    // finger on the board doesn't go on painting.
    if (m_ShouldUpdateItemSize && TrayState::Now().m_Shown != eTray::NONE && !TrayState::Now().m_IsHidden)
        UpdateTerrainForPainting();
    else if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter(); painter && painter->IsPainterActive())
        painter->StopPainting();
}

// The ground in the middle is the one that the finger paints with.
void BuilderScrollItemController::UpdateTerrainForPainting()
{
    const std::vector<Ref<BuilderDraggableItemContainer>> slots = BuilderItemContainers();
    for (int i = 0; i < int(slots.size()); ++i)
    {
        const Ref<BuilderScrollDataItem> item = slots[std::size_t(i)]->BuilderItem();
        if (!item)
            continue;
        // The index counts slots, and empty ones count too, so they are skipped without being
        // taken out of the list.
        if (i != m_SelectedIndex)
        {
            item->ResetScale();
            continue;
        }
        item->ScaleUp();
        // A ground begins to paint only once it has reached its chosen size. From then on this is
        // called in each frame.
        if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter(); painter && item->IsItemAtSelectedState())
            painter->StartPainting(item->ItemId(), true);
    }
}

void BuilderScrollItemController::ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
{
    Super::ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
    if (TrayState::Now().m_Shown == eTray::TERRAIN)
        PlaySound("QVBX_UI_TraySnap");
}

// Fingers

// The camera shows the layout by itself when nothing is touched for long.
void BuilderScrollItemController::TellInactivity(const char* key)
{
    if (!HintIsPlaying())
        Super::NotifyObservers(sNotification(key, Ref(this)));
}

// A prize grows out of nothing as it comes into its row. Its slot is as large as it will be, or no finger would find it later.
void BuilderScrollItemController::GetScrollDataItemColliderInfo(Ref<ScrollDataItem> dataItem, Ref<SceneObject> toBeDisplayed,
                                                                Vector3& colliderSize, Vector3& colliderCenter) const
{
    const Ref<BuilderScrollDataItem> item = Cast<BuilderScrollDataItem>(dataItem);
    const Ref<SceneObject> icon = item && item->IconSprite() ? item->IconSprite()->Owner() : nullptr;
    const Vector3 scale = icon ? icon->LocalScale() : Vector3();
    // Enlarged just for the measuring and set back after it. An icon at scale 0 with a rest scale
    // of 1 is measured at 1, while one that is larger than at rest keeps its size.
    if (icon)
        icon->SetLocalScale(Vector3::Max(scale, item->RestScale()));
    Super::GetScrollDataItemColliderInfo(dataItem, toBeDisplayed, colliderSize, colliderCenter);
    if (icon)
        icon->SetLocalScale(scale);
}

void BuilderScrollItemController::OnItemContainerTouchStart(Ref<ItemContainer> container)
{
    // Stopped before the touch is handled, so the slot under the finger is no longer led by the
    // hand; and TellInactivity keeps silent as long as a hint plays.
    if (HintIsDragStarted())
        m_Hint->Stop();
    Super::OnItemContainerTouchStart(container);
    TellInactivity(Global::EventData::TouchEvents::STOP_INACTIVITY);
}

void BuilderScrollItemController::OnItemContainerTouchEnd(Ref<ItemContainer> container)
{
    Super::OnItemContainerTouchEnd(container);
    TellInactivity(Global::EventData::TouchEvents::START_INACTIVITY);
}

void BuilderScrollItemController::NotifyObservers(const Value& arguments)
{
    Super::NotifyObservers(arguments);
    const bool isOfGrounds = TrayState::Now().m_Shown == eTray::TERRAIN;
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // The argument is either a state of the row or the controller of a touch, so at most one of
    // the branches below applies.
    const auto state = arguments.Get<eNotifyState>();
    if (state == eNotifyState::SCROLL_STARTED)
        OnTrayStartScrolling();
    else if (state && isOfGrounds && builderMode)
    {
        // With every other state of the row, the places on the board that want the ground in the
        // middle are lit up anew.
        if (const Ref<ScrollDataItem> selected = GetSelectedComponent())
            builderMode->HighlightGhostObjects(selected->ItemId(), eTray::TERRAIN);
    }
    else if (const auto touch = arguments.Get<Ref<ScrollTouchController>>())
    {
        // Whoever takes things needs no hand. It could hold the very slot that is touched.
        if ((*touch)->TouchState() == eTouchState::TOUCH_START && HintIsPlaying())
            m_Hint->Stop();
        // A finger that moves keeps putting the hints off, not just one that comes down.
        if ((*touch)->TouchState() == eTouchState::TOUCH_START || (*touch)->TouchState() == eTouchState::TOUCH_MOVE)
            OnTrayStartScrolling();
        else if ((*touch)->TouchState() == eTouchState::TOUCH_END && isOfGrounds && !IsScrolling())
            ScrollToNearest();
    }
}

void BuilderScrollItemController::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    // What the hand of a hint does is no sign of a child.
    const bool isHint = HintIsPlaying() && subject == Ref<ISubject>(HintItemContainer());
    // Taking hold of a slot counts as activity, just as scrolling does, and makes both hint timers
    // wait anew.
    if (const Ref<ItemContainer> slot = Cast<ItemContainer>(subject);
        slot && !isHint && (slot->TouchState() == eTouchState::TOUCH_START || slot->TouchState() == eTouchState::TOUCH_MOVE))
        OnTrayStartScrolling();
    const auto news = arguments.Get<sNotification>();
    const Ref<AutoLoader> loader = Cast<AutoLoader>(subject);
    // Only a loader that has finished goes further, so the loaded object can be used from here on.
    if (!loader || !news || news->Key != AutoLoader::AUTO_LOAD_COMPLETE_KEY)
        return;
    const Ref<SceneObject> loaded = loader->GeneratedSceneObject();
    // Both loaders report here, and the kind of hint is told by the component on what was loaded,
    // not by which loader sent it.
    if (const auto painterHint = loaded->Get<TerrainPainterDragHint>())
        m_PainterHint = painterHint;
    else if (const auto hint = loaded->Get<DragHint>())
        m_Hint = hint;
}
}
