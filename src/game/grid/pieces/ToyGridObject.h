#pragma once

#include "engine/render/Renderer.h"
#include "engine/tween/Tween.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
class AutoLoader;

// A toy: a house, a tree, a merry-go-round. It stands free on whatever lies below, turns a little when it is tapped, and falls when a
// train has pushed it off the board.
class ToyGridObject : public GridObject
{
    ENGINE_CLASS(ToyGridObject, GridObject)

public:
    // Of one turn, in seconds.
    static constexpr float ROTATION_TIME = 0.25f;

    void SetToGhostState() override;
    void RemoveGhostState() override;
    void SetGhostHighlight(bool highlighted) override;
    void OnGridObjectClicked() override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;
    virtual void FindAndAssignAutoLoader();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    bool AreVisualsLoaded() const { return m_LoadedVisuals.size() >= m_VisualsLoaders.size(); }
    void SetGhostStateVisuals();
    void ShowGhostMaterial(bool isHighlighted);
    Routine WaitForVisualsAndSetToGhostMode();

    Tween m_Turn;
    std::vector<Ref<AutoLoader>> m_VisualsLoaders;
    std::vector<Ref<SceneObject>> m_LoadedVisuals;
    std::vector<Ref<Renderer>> m_AllRenderers;
    std::unordered_map<Ref<Renderer>, std::vector<Held<Material>>> m_BaseMaterials;
};
}
