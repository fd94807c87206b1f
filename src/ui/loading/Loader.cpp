/*
 * Turns keys into asset paths, loads the assets and puts their instances below a parent. OnCreate
 * builds the key table that GetAssetPath reads, so it must run before loading by key. Both ways of
 * loading, at once and in the background, end in LoadAsset and Assign, which sets parent, layer
 * and placement. An unknown key or a missing asset gives a null instance, which Assign skips and
 * the caller receives.
 */
#include "ui/loading/Loader.h"

namespace game
{
ENGINE_FIELDS(Loader, m_AssetPathList, m_SaveToXML, m_PathHandler, m_DeactivateGeneratedObjectOnLoad)

namespace
{
// An instance has its template's name with an addition.
std::string NameOfOriginal(const SceneObject& object)
{
    constexpr std::string_view ADDITION = "(Clone)";
    std::string name = object.Name();
    // Copies of copies carry the addition several times: "Toy(Clone)(Clone)" becomes "Toy".
    while (name.ends_with(ADDITION))
        name.resize(name.size() - ADDITION.size());
    return name;
}
}

// The list must be read before the table is built from it. Paths are cut at their first dot, so
// "Toys/Car.prefab" is kept as "Toys/Car".
void Loader::OnCreate()
{
    if (m_SaveToXML)
        ReadPaths();
    // The later of two equal keys counts.
    for (const sAssetKeyValuePair& entry : m_AssetPathList)
        m_AssetPaths[entry.key] = entry.AssetPath.substr(0, entry.AssetPath.find('.'));
}

void Loader::ReadPaths()
{
    try
    {
        // If this throws, nothing is assigned and the stored list stays in use.
        m_AssetPathList = m_PathHandler.LoadPaths(NameOfOriginal(*Owner()));
    }
    catch (const std::runtime_error& error)
    {
        LogError(Describe() + " goes on with the parts that are stored with it: " + error.what());
    }
}

std::optional<std::string> Loader::GetAssetPath(std::string_view key) const
{
    const auto found = m_AssetPaths.find(key);
    return found == m_AssetPaths.end() ? std::nullopt : std::optional(found->second);
}

Ref<SceneObject> Loader::LoadAsset(const std::string& assetPath)
{
    const auto original = Load<SceneObject>(assetPath);
    if (!original)
    {
        LogError("Resource doesn't exist in this path " + assetPath);
        return {};
    }
    const Ref<SceneObject> instance = Instantiate(original);
    instance->SetName(original->Name());
    return instance;
}

Ref<SceneObject> Loader::LoadAndAssignAssetAsChildren(const std::string& key, Ref<SceneObject> parent, sAssignment how)
{
    const auto path = GetAssetPath(key);
    const Ref<SceneObject> instance = path ? LoadAsset(*path) : Ref<SceneObject>();
    Assign(instance, parent, how);
    return instance;
}

Ref<SceneObject> Loader::LoadAndAssignAssetAsChildren(Ref<SceneObject> parent, sAssignment how)
{
    return m_AssetPathList.empty() ? Ref<SceneObject>() : LoadAndAssignAssetAsChildren(m_AssetPathList.front().key, parent, how);
}

// The key is taken by value because the routine goes on after its caller has returned.
Routine Loader::LoadAndAssignAssetAsChildrenAsync(std::string key, Ref<SceneObject> parent, OnAssetLoaded onAssetLoaded, sAssignment how)
{
    // Nothing is loaded then, and the callback isn't called.
    if (key.empty() || !onAssetLoaded)
        co_return;
    // The loader may be destroyed during the background load. This reference shows it, and the
    // routine then ends without calling back.
    const Ref<Loader> self = this;
    Ref<SceneObject> instance;
    if (const auto path = GetAssetPath(key))
    {
        co_yield LoadInBackground<SceneObject>(*path);
        if (!self)
            co_return;
        instance = LoadAsset(*path);
    }
    Assign(instance, parent, how);
    // Also called with a null instance when the key is unknown or the asset is missing.
    onAssetLoaded(key, instance);
}

void Loader::Assign(Ref<SceneObject> instance, Ref<SceneObject> parent, sAssignment how) const
{
    if (!instance)
        return;
    // Read before attaching, because m_IsLocalPosition reuses the same numbers relative to the
    // parent: (1, 0, 0) below an unturned, unscaled parent at (5, 0, 0) ends at (6, 0, 0).
    const Vector3 position = instance->Position();
    instance->AttachKeepingWorld(parent);
    if (!parent && how.IsUniform())
        Destroy(instance);
    if (parent && how.m_SetLayerRecursive)
        instance->SetLayerOfAll(parent->Layer());
    if (how.m_IsLocalPosition)
        instance->SetLocalPosition(position);
    // Comes after m_IsLocalPosition and wins if both are set.
    if (how.m_ForceToParentPosition)
        instance->SetLocalPosition({});
    if (how.m_ForceToParentRotation)
        instance->SetLocalAngles({});
    if (how.m_ForceToParentScale)
        instance->SetLocalScale({1, 1, 1});
    if (m_DeactivateGeneratedObjectOnLoad)
        instance->SetActive(false);
}
}
