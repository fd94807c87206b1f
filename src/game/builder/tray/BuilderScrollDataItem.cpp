/*
 * Dresses one entry of the tray and keeps whether it can be pulled out. Initialize has to run
 * first, and its order matters: the picture decides the touch area, the phone layout may then lift
 * and enlarge the icon, and its final place and scale are stored for ScaleUp and ResetScale.
 * Whether the item was tried lives in the save, and the lights of a new item follow from it. Both
 * availability methods respect m_IsLocked, so neither makes a locked item cloneable.
 */
#include "game/builder/tray/BuilderScrollDataItem.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/EnumExtensions.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/tray/NewItemEffect.h"
#include "game/builder/tray/TrayState.h"
#include "game/catalogue/Global.h"
#include "persistence/saving/SaveManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(BuilderScrollDataItem, m_IconSprite, m_IconSpriteCollider, m_NewItemEffect, m_TryMeSparkles, m_WeatherParticleSystem)

namespace
{
constexpr const char* WEATHER_FOLDER_PATH = "Prefabs/BuilderTrayWeathers/";
// Of what a finger may touch, around the line of the row. On tablets pictures stand above that line, up to the tabs.
constexpr float STANDARD_TRAY_ITEM_HEIGHT = 150, TABLET_TRAY_ITEM_HEIGHT = 186;
constexpr Vector3 TRAY_ITEM_OFFSET{0, 25, 0};

// A phone's tray is as high as a tablet's, but shows less of its things: low ones are enlarged, and lifted onto one line.
constexpr float IPHONE_SPRITE_Y_SIZE_THRESHOLD = 140;
struct sPhoneLook
{
    // A 0 means that this row has no say in the value. If the other row has none either, the icon
    // keeps what it had.
    float m_Scale, m_Height;
};
constexpr auto IPHONE_TRAY_SPRITE = MakeFixedMap<eGridObjectType, sPhoneLook>({
    {eGridObjectType::TRAIN, {1.2f, 43}},
    {eGridObjectType::TRACK, {1.2f, 40}},
    {eGridObjectType::STUNT, {1.25f, 50}},
    {eGridObjectType::TOY, {1.6f, 80}},
});
// By name, whatever their size. 0 leaves the scale to the row above.
constexpr auto IPHONE_TRAY_SPRITE_OVERRIDE = MakeFixedMap<std::string_view, sPhoneLook>({
    {"StandardHouse", {1.5f, 57}},
    {"GingerbreadChurch", {1.2f, 38}},
    {"Lighthouse", {1, 27}},
    {"ShipWreckFront", {1.5f, 65}},
    {"PirateShip", {1.2f, 33}},
    {"CityApartmentComplex1", {1.1f, 33}},
    {"RockFormation1", {0, 90}},
});

// What falls, swims or glows over some grounds, and how high above the icon's middle that begins.
struct sWeatherInTray
{
    const char* m_TemplateName;
    // Holds for rows that name only a template: SnowInTray begins at -2, DeadLeavesInTray at its
    // own 11.
    float m_Height = -2;
};
constexpr float WEATHER_DEPTH = -10;
constexpr auto IDS_TO_WEATHER_PARTICLE_SYSTEMS = MakeFixedMap<std::string_view, sWeatherInTray>({
    {"WhiteSnow", {"SnowInTray"}},
    {"Ice", {"IceInTray"}},
    {"Lava", {"LavaInTray"}},
    {"BeachWater", {"BeachWaterInTray"}},
    {"DeadLeaves", {"DeadLeavesInTray", 11}},
    {"GreenSwamp", {"GreenSwampInTray"}},
    {"FantasyGrass", {"FantasyGrassInTray"}},
    {"ConfettiAsphalt", {"ConfettiAsphaltInTray", 6}},
});

constexpr float SELECTION_SECONDS = 0.25f;
}

void BuilderScrollDataItem::Initialize(const std::string& newItemId, Ref<PemboSpriteAtlasData> newAtlasData, bool isLocked,
                                       const std::string& realItemId)
{
    m_AtlasData = newAtlasData;
    m_IconSprite->SwitchCollection(newAtlasData);
    SetItemId(newItemId);
    m_IconSprite->SwitchSprite(newItemId);
    m_IsLocked = isLocked;
    // The picture's name can differ from the item's id. If no real id is given, the shown one
    // serves as both.
    m_RealItemId = realItemId.empty() ? newItemId : realItemId;

    // Has to follow the switch of the sprite, whose width and depth it takes. The height depends
    // on the layout alone, 150 or 186, so a low picture is as easy to hit as a tall one.
    const Vector3 size = m_IconSprite->GetMeshRenderer()->WorldBounds().Size();
    m_IconSpriteCollider->SetCentre({});
    m_IconSpriteCollider->SetSize(
        {size.x, Global::Device::HasTabletLayout() ? TABLET_TRAY_ITEM_HEIGHT : STANDARD_TRAY_ITEM_HEIGHT, size.z});
    m_ItemCollider = m_IconSpriteCollider;
    // Must precede the phone layout, which replaces this place where it finds a height of its own.
    m_IconSprite->Owner()->SetLocalPosition(TRAY_ITEM_OFFSET);
    if (!Global::Device::HasTabletLayout())
        FitIconToPhone();

    TryDisplayNewItemEffect(false);
    TryToLoadWeatherParticle();
    // Taken after the phone layout; any earlier, ResetScale would bring back the icon's unfitted
    // place and size.
    m_Rest = m_Selected = {m_IconSprite->Owner()->LocalPosition(), m_IconSprite->Owner()->LocalScale()};
}

void BuilderScrollDataItem::FitIconToPhone()
{
    const Ref<SceneObject> icon = m_IconSprite->Owner();
    // The lights behind it keep their place and size. Higher up, they would be seen during rides, too.
    const Ref<SceneObject> lights = m_NewItemEffect ? m_NewItemEffect->NewItemEffectContainer() : nullptr;
    // Noted in world terms before the icon changes, and put back at the end, since lifting or
    // scaling the icon carries along whatever hangs from it.
    const Vector3 lightsPlace = lights ? lights->Position() : Vector3(), lightsScale = lights ? lights->Scale() : Vector3();
    // Measured before the icon is enlarged: a picture 139 high gets the row of its tray, one of
    // 140 doesn't.
    const bool isLow = m_IconSprite->GetMeshRenderer()->WorldBounds().Size().y < IPHONE_SPRITE_Y_SIZE_THRESHOLD;
    const sPhoneLook usual = isLow ? GetValue(IPHONE_TRAY_SPRITE, TrayState::Now().m_Shown) : sPhoneLook();
    // Height and scale are chosen separately, the picture's own row first. A low RockFormation1 in
    // the TOY tray is lifted to 90 by its own row and, as its scale there is 0, takes 1.6 from the
    // tray. A tall one is lifted as well but keeps its scale.
    const sPhoneLook own = GetValue(IPHONE_TRAY_SPRITE_OVERRIDE, std::string_view(m_IconSprite->CurrentSprite()));
    if (const float height = own.m_Height > 0 ? own.m_Height : usual.m_Height; height > 0)
        icon->SetLocalPosition({0, height, 0});
    if (const float scale = own.m_Scale > 0 ? own.m_Scale : usual.m_Scale; scale > 0)
        icon->SetLocalScale({scale, scale, 1});
    if (lights)
    {
        lights->SetPosition(lightsPlace);
        lights->SetScale(lightsScale);
    }
}

void BuilderScrollDataItem::OnDestroy()
{
    // Both work on the icon and must not outlive it.
    m_ResetScaleSequence.Kill();
    m_ScaledUpSequence.Kill();
}

// What the child knows of it

bool BuilderScrollDataItem::ItemTried() const { return SaveManager::Instance()->Load(ItemId() + BUILDER_ITEM_TRIED_KEY, false); }

// Saves first, because the effect reads the value back to decide whether it plays. The key is made
// from ItemId, not from RealItemId, and ItemTried has to use the same one. An item without an
// entry counts as untried.
void BuilderScrollDataItem::SetItemTried(bool isTried)
{
    SaveManager::Instance()->Save(ItemId() + BUILDER_ITEM_TRIED_KEY, isTried);
    TryDisplayNewItemEffect(false);
}

void BuilderScrollDataItem::TryDisplayNewItemEffect(bool stopEffect)
{
    if (!m_NewItemEffect)
        return;
    // Plays only for an untried item outside the ground tray. A true stopEffect stops it whatever
    // the save says.
    if (!stopEffect && !ItemTried() && TrayState::Now().m_Shown != eGridObjectType::TERRAIN)
        m_NewItemEffect->PlayEffect();
    else
        m_NewItemEffect->StopEffect(true);
}

void BuilderScrollDataItem::ShowTryMeSparkles()
{
    constexpr Vector3 BEFORE_ICON{0, 0, -0.5f};
    if (ItemTried() || !m_TryMeSparkles)
        return;
    m_TryMeSparkles = Instantiate(m_TryMeSparkles, m_IconSprite->Owner());
    m_TryMeSparkles->Owner()->SetLocalPosition(BEFORE_ICON);
    m_TryMeSparkles->SetEmitter(m_IconSprite->GetMeshRenderer());
}

void BuilderScrollDataItem::TryToLoadWeatherParticle()
{
    const auto found = IDS_TO_WEATHER_PARTICLE_SYSTEMS.find(std::string_view(ItemId()));
    if (found == IDS_TO_WEATHER_PARTICLE_SYSTEMS.end())
        return;
    // WhiteSnow, for example, loads Prefabs/BuilderTrayWeathers/SnowInTray. A ground without a
    // row, or a template that can't be loaded, just stays without weather.
    const auto& [name, height] = found->second;
    const auto original = Load<ParticleSystem>(WEATHER_FOLDER_PATH + std::string(name));
    if (!original)
        return;
    m_WeatherParticleSystem = Instantiate(original, m_ToBeDisplayed);
    m_WeatherParticleSystem->Owner()->SetLocalPosition({0, height, WEATHER_DEPTH});
    // The copy brings the layer of its template, so it and all below it are moved to that of the
    // picture.
    m_WeatherParticleSystem->Owner()->SetLayerOfAll(m_ToBeDisplayed->Layer());
}

// Whether it can be had

void BuilderScrollDataItem::UpdateTrainSkinAvailability(const std::vector<eEngineId>& engineIds)
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // One engine of the list is enough: either this picture shows it, or it is being dragged. An
    // empty list leaves the item available.
    const auto isTaken = [&](eEngineId engine)
    { return m_IconSprite->CurrentSprite() == EnumToAssetName(NameOf(engine)) || (builderMode && builderMode->IsObjectDragged(engine)); };
    SetItemAvailalbility(std::ranges::none_of(engineIds, isTaken));
}

void BuilderScrollDataItem::SetItemAvailalbility(bool isAvailabile)
{
    constexpr float TAKEN_ALPHA = 0.5f;
    // A locked item stays closed even when the engine is free, and its alpha is not touched.
    m_IsAvailableToClone = isAvailabile && !m_IsLocked;
    if (!m_IsLocked)
        m_IconSprite->SetAlpha(isAvailabile ? 1 : TAKEN_ALPHA);
}

void BuilderScrollDataItem::SetItemAvailability(bool isAvailable)
{
    // Unlike the method above, this tints a locked item too, and also settles dragging and the
    // disabled state.
    m_IconSprite->SetColor(isAvailable ? ITEM_AVAILABLE_COLOR : ITEM_UNAVAILABLE_COLOR);
    m_IsDisabled = !isAvailable;
    m_IsDraggable = isAvailable;
    m_IsAvailableToClone = isAvailable && !m_IsLocked;
}

// The chosen ground

bool BuilderScrollDataItem::IsAt(const sState& state) const
{
    const Ref<SceneObject> icon = m_IconSprite->Owner();
    return icon->LocalPosition() == state.m_Position && icon->LocalScale() == state.m_Scale;
}

// Each direction has its own tween and names the opposite one, so that GoTo knows which to wait
// for and which to end.
void BuilderScrollDataItem::ScaleUp() { GoTo(m_Selected, m_ScaledUpSequence, m_ResetScaleSequence); }
void BuilderScrollDataItem::ResetScale() { GoTo(m_Rest, m_ResetScaleSequence, m_ScaledUpSequence); }

void BuilderScrollDataItem::GoTo(const sState& state, Tween& running, Tween& other)
{
    // Calls that repeat while the same move is under way are ignored; otherwise each would start
    // the quarter of a second anew.
    if (IsAt(state) || !running.IsOver())
        return;
    // Two moves would pull the same icon both ways. Once the opposite one is ended, the new one
    // sets out from wherever the icon is.
    other.Kill();
    const Ref<SceneObject> icon = m_IconSprite->Owner();
    running =
        Sequence().Append(ScaleTo(icon, state.m_Scale, SELECTION_SECONDS)).Join(MoveLocalTo(icon, state.m_Position, SELECTION_SECONDS));
}
}
