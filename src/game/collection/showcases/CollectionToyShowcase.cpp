/*
 * Shows a single toy large. SetupToyShowCase loads it, possibly ahead of time; ShowcaseToy hangs
 * it below the showcase, far out of sight, and starts the base routine. Its visible part may come
 * later through an AutoLoader, and only then is the toy measured, scaled, placed and made to jump
 * into view. The spawned object joins these steps: if it is empty, there is nothing to show, and
 * an arrival for another toy is ignored.
 */
#include "game/collection/showcases/CollectionToyShowcase.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/touch/TouchManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Layers.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/catalogue/tables/TrayItemData.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/ToyGridObject.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(CollectionToyShowcase)

namespace
{
constexpr float TOY_SCALE = 500;
// Where it waits until it is known how large it is.
constexpr Vector3 OUT_OF_SIGHT{15000, 0, 0};
// Seen a little from above; flat ones more so.
constexpr Vector3 TILT{-15, 0, 0}, FLAT_TILT{-45, 0, 0};

bool Contains(const std::string& name, std::string_view part) { return name.find(part) != std::string::npos; }

// Below its showcase. What is not set is as its size says.
struct sAnchorData
{
    std::string_view m_Id;
    Vector3 m_LocalPosition;
    std::optional<Vector3> m_LocalEulerAngle, m_LocalScale;
};
constexpr sAnchorData EXCEPTION_ANCHOR_DATA[] = {
    {"RockFormation2", {0, 229, 0}, {}, {}},
    {"CargoShip", {0, 160, 0}, Vector3{6, 115, 350}, {}},
    {"TitanicShip", {0, 207, 0}, Vector3{10, 135, 350}, Vector3{300, 300, 300}},
};

// Larger toys are made smaller, and stand higher then.
struct sSizeRule
{
    float m_Above, m_Below, m_Scale, m_Drop;
};
// The bounds are exclusive, so at most one rule fits; up to 600 a toy keeps its scale.
constexpr sSizeRule SIZE_RULES[] = {{600, 900, 0.7f, 0.6f}, {900, 1100, 0.5f, 0.45f}, {1100, INFINITY, 0.3f, 0.275f}};

// From the middle of the world to all that is seen of it.
Bounds GetCombinedBounds(const SceneObject& toy)
{
    // The box starts as a point at the origin, so a toy's distance from there counts towards its
    // size.
    Bounds bounds{{}, {}};
    for (const Ref<MeshRenderer>& renderer : toy.GetAllBelow<MeshRenderer>())
        bounds.Add(renderer->WorldBounds());
    return bounds;
}
}

float GetMedianDimension(Vector3 size)
{
    const auto [least, most] = std::minmax({size.x, size.y, size.z});
    float median = 0;
    for (const float side : {size.x, size.y, size.z})
        if (side != least && side != most)
            median = side;
    return median;
}

void CollectionToyShowcase::SetupToyShowCase(const std::string& toyId)
{
    // A toy with no listed parts stands for itself; of several, one is drawn at random and kept,
    // so that the name spoken later fits what is shown.
    const std::vector<std::string> parts = GetValue(WinnableObjectManager::Instance()->AssetToExceptions(), toyId, {toyId});
    m_ToyId = parts[GlobalRandom().Int(0, int(parts.size()))];

    Destroy(std::exchange(m_SpawnedObject, {}));
    const char* const folder = Global::TrayItemData::TRAY_ITEM_PATHS.at(eGridObjectType::TOY).TemplateFolderPath();
    if (const Ref<GridObject> toy = BuilderItemLoader::LoadGridObject(m_ToyId, folder))
    {
        m_SpawnedObject = toy->Owner();
        GenericFunctions::SetLayerRecursively(m_SpawnedObject, LayerNumber("UI"));
    }
}

void CollectionToyShowcase::ShowcaseToy(const std::string& toyId, bool isPreloaded, bool isPayoff)
{
    if (!isPreloaded)
        SetupToyShowCase(toyId);
    // Nothing could be loaded, so whoever waits for the end is told at once.
    if (!m_SpawnedObject)
        return m_OnShowCaseDone.Raise();
    TouchManager::CancelAllTouches();
    if (!isPayoff)
        PlayShowcaseVO(m_ToyId);
    m_SpawnedObject->AttachKeepingLocal(Owner());
    m_SpawnedObject->SetLocalPosition(OUT_OF_SIGHT);
    m_SpawnedObject->SetLocalScale({TOY_SCALE, TOY_SCALE, TOY_SCALE});
    m_SpawnedObject->SetAngles(Contains(m_SpawnedObject->Name(), "RockFormation") ? FLAT_TILT : TILT);
    PlayParticleSystem();
    StartShowcase(m_SpawnedObject);
}

Routine CollectionToyShowcase::Showcase(Ref<SceneObject> spawnedObject)
{
    // Comes before the base routine, which does not finish until the showcase is over.
    PlaceWhenLoaded();
    co_yield Super::Showcase(spawnedObject);
}

void CollectionToyShowcase::PlaceWhenLoaded()
{
    const Ref<AutoLoader> look = m_SpawnedObject->GetBelow<AutoLoader>(true);
    if (!look)
        return;
    // A look that is already there is placed at once, since its event may have been raised before
    // anyone listened.
    if (look->GeneratedSceneObject())
        OnAutoLoaderItemLoaded(look->GeneratedSceneObject());
    else
        look->ItemLoaded.Add(this, &CollectionToyShowcase::OnAutoLoaderItemLoaded);
}

void CollectionToyShowcase::OnAutoLoaderItemLoaded(Ref<SceneObject> loaded)
{
    if (!loaded)
        return LogError("Item is null.");
    const Ref<ToyGridObject> toy = loaded->GetAbove<ToyGridObject>();
    // The event may come from a toy that has since been replaced or closed; only the present one
    // is placed. This also covers an empty member.
    if (!toy || toy->Owner() != m_SpawnedObject)
        return;
    // What came later has the layer of its place already, but not what hangs below it.
    GenericFunctions::SetLayerRecursively(m_SpawnedObject, LayerNumber("UI"));
    // The order matters: an exception overrides the place found by size, and JumpOut takes the
    // place and scale it finds as its goal.
    PlaceBySize(*m_SpawnedObject);
    PlaceException(toy->ObjectID());
    JumpOut();
}

void CollectionToyShowcase::PlaceException(std::string_view toyId) const
{
    // The whole id has to match here, while PlaceBySize looks for a part of the object's name.
    const auto exception = std::ranges::find(EXCEPTION_ANCHOR_DATA, toyId, &sAnchorData::m_Id);
    if (exception == std::end(EXCEPTION_ANCHOR_DATA))
        return;
    m_SpawnedObject->SetLocalPosition(exception->m_LocalPosition);
    if (exception->m_LocalEulerAngle)
        m_SpawnedObject->SetLocalAngles(*exception->m_LocalEulerAngle);
    if (exception->m_LocalScale)
        m_SpawnedObject->SetLocalScale(*exception->m_LocalScale);
}

void CollectionToyShowcase::PlaceBySize(SceneObject& toy) const
{
    const float depth = Owner()->Position().z;
    if (Contains(toy.Name(), "RockFormation") || Contains(toy.Name(), "Dolphin"))
        return toy.SetPosition({0, 0, depth});
    const Vector3 size = GetCombinedBounds(toy).Size();
    const float median = GetMedianDimension(size);
    Vector3 place{0, -size.y / 2, depth};
    // For a height and median of 800 the first rule applies: a scale of 500 becomes 350, and the
    // height of its place goes from -400 to -240.
    for (const sSizeRule& rule : SIZE_RULES)
        if (median > rule.m_Above && median < rule.m_Below)
        {
            toy.SetLocalScale(toy.LocalScale() * rule.m_Scale);
            place.y *= rule.m_Drop;
            place.z = toy.Position().z;
        }
    toy.SetPosition(place);
}
}
