#pragma once

#include "ui/loading/PathHandler.h"

namespace game
{
// How a loaded part is put under its parent. Without any of these it stays where its template stands in the world.
struct sAssignment
{
    bool m_ForceToParentPosition = false, m_ForceToParentRotation = false, m_ForceToParentScale = false;
    // The template's place counts from the parent.
    bool m_IsLocalPosition = false;
    // It takes the parent's layer, with all below it.
    bool m_SetLayerRecursive = false;

    static sAssignment ToParent(bool isForced, bool setLayerRecursive = false)
    {
        return {isForced, isForced, isForced, false, setLayerRecursive};
    }
    // None of the three, or all.
    bool IsUniform() const { return m_ForceToParentPosition == m_ForceToParentRotation && m_ForceToParentRotation == m_ForceToParentScale; }
};

// Gives an object its visible parts: wheels, faces, particles. The object knows them by keys only, so that each engine or toy
// can have others.
class Loader : public Component
{
    ENGINE_CLASS(Loader, Component)

public:
    using OnAssetLoaded = std::function<void(const std::string& key, Ref<SceneObject> instance)>;

    const std::vector<sAssetKeyValuePair>& AssetPathList() const { return m_AssetPathList; }
    // None for an unknown key.
    std::optional<std::string> GetAssetPath(std::string_view key) const;
    // Without making an instance of it.
    template <class T>
    Ref<T> GetAsset(std::string_view key) const
    {
        const auto path = GetAssetPath(key);
        return path ? Load<T>(*path) : Ref<T>();
    }

    // None for an unknown key. Without a parent the instance goes again at the end of the frame, unless it was to be placed in
    // some respects only: then it stands at the top of the scene.
    virtual Ref<SceneObject> LoadAndAssignAssetAsChildren(const std::string& key, Ref<SceneObject> parent, sAssignment how = {});
    // The first of the list.
    Ref<SceneObject> LoadAndAssignAssetAsChildren(Ref<SceneObject> parent, sAssignment how = {});
    // Reads the template while the game runs on. Run it on the component that waits for it.
    virtual Routine LoadAndAssignAssetAsChildrenAsync(std::string key, Ref<SceneObject> parent, OnAssetLoaded onAssetLoaded,
                                                      sAssignment how = {});
    // None, and an error in the log, when there is no template.
    static Ref<SceneObject> LoadAsset(const std::string& assetPath);

    // Instances stay hidden until somebody shows them.
    bool m_DeactivateGeneratedObjectOnLoad = false;

protected:
    void OnCreate() override;

private:
    void ReadPaths();
    void Assign(Ref<SceneObject> instance, Ref<SceneObject> parent, sAssignment how) const;

    std::vector<sAssetKeyValuePair> m_AssetPathList;
    // The list stands in a packaged text.
    bool m_SaveToXML = false;
    PathHandler m_PathHandler;

    std::map<std::string, std::string, std::less<>> m_AssetPaths;
};
}
