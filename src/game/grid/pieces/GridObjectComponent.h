#pragma once

#include "engine/base/Colour.h"
#include "engine/render/Renderer.h"
#include "game/grid/board/BoardPiece.h"

namespace game
{
class AutoLoader;
class GridHandler;
class GridObject;

// What of a ghost grows and shrinks with it.
enum class eGhostPart
{
    NONE,
    // What stands beside the rails.
    BESIDE_RAILS,
    // Lies on the rails, and isn't shown where a piece has them already.
    ON_RAILS,
    // The shape of the piece itself, which plain track has, too.
    SHAPE,
};

// A part of something on the board: its track, its ground, a stunt, a sound. It brings a visible part along, which comes a moment
// later, and hears of all that happens to its object. Derived ones listen to what concerns them, and call the base.
class GridObjectComponent : public SubjectObserver
{
    ENGINE_CLASS(GridObjectComponent, SubjectObserver)

public:
    // News for its object: what can be seen of it is there. With the component itself.
    static constexpr const char* VISUAL_LOADED = "VISUAL_LOADED";
    // The layer on which things are drawn that the child holds.
    static constexpr const char* HIGHLIGHTED_LAYER = "HighLighted";

    virtual bool HasVisuals() const;
    Ref<AutoLoader> GetAutoLoader() const { return m_AutoLoader; }
    template <class Piece = GridObject>
    Ref<Piece> GetGridObject() const
    {
        return Cast<Piece>(m_AssociatedGridObject);
    }
    void SetGridObject(Ref<BoardPiece> gridObject) { m_AssociatedGridObject = gridObject; }
    // Of its visible part, without particles.
    const std::vector<Ref<Renderer>>& AllRenderers() const { return m_AllRenderers; }

    // Its object stands on the board, or has left it.
    virtual void OnGridObjectPlaced(Ref<GridHandler> gridHandler);
    virtual void OnGridObjectRemoved(Ref<GridHandler> gridHandler);
    virtual void OnClicked() {}
    virtual void SetInDraggingMode(bool isDragged, bool isSpawnedFromTray);
    virtual void SetParentGridObject(Ref<BoardPiece> gridObject) { m_AssociatedGridObject = gridObject; }

    // Looks
    virtual void AddHighlight(Colour color, bool updateColor);
    virtual void RemoveHighlight();
    virtual void SetHighLightLayerStatus(bool setToHighLightLayer);
    virtual void SetGhostMode(bool ghostMode);
    virtual void SetGhostHighlight(bool highlighted);
    virtual eGhostPart GhostPart() const { return eGhostPart::NONE; }
    // By which a ghost of it grows and shrinks.
    virtual std::vector<Ref<SceneObject>> VisibleParts() const;
    // The ghost shows itself for the first time.
    virtual void ScalePunchGhostVisuals() {}
    virtual void SetToRedMaterial();
    virtual void SetToBaseMaterial();
    virtual void UpdateGhostVisuals();
    virtual void SaveComponentMaterials();
    // After a copy was made of an object that was there already.
    void GetAllChildRenderers();

    // What cars set off.
    virtual void EnableTrackEvents() {}
    virtual void DisableTrackEvents() {}

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;
    virtual void OnAutoLoaderCompletion();
    // All that looks like a ghost, or red, with it.
    virtual void CollectRenderers();

    // What stands in for its own looks: as a ghost, and where it can't stay.
    virtual Ref<Material> GhostMaterial(bool isHighlighted) const;
    virtual Ref<Material> RedMaterial() const;

    template <class T>
    void LogMissingReference() const
    {
        LogMissingReference(TypeName<T>());
    }
    void LogMissingReference(std::string_view type) const;

    // How a renderer looks by itself, and copies of its materials that can be tinted.
    struct MaterialData
    {
        int m_Layer = 0;
        std::vector<Held<Material>> m_OriginalMaterials, m_NewMaterials;
    };
    // In place of each of the renderer's materials.
    static void ShowMaterial(Renderer& renderer, Ref<Material> material);
    static void ShowMaterials(Renderer& renderer, const std::vector<Held<Material>>& materials);
    void ShowOriginalMaterials();

    Ref<AutoLoader> m_AutoLoader;
    Ref<BoardPiece> m_AssociatedGridObject;
    std::vector<Ref<Renderer>> m_AllRenderers;
    std::unordered_map<Ref<Renderer>, MaterialData> m_MaterialDatas;
    bool m_IsGhostMode = false;
    bool m_CanTurnGhost = false;
    bool m_WaitedForAutoLoader = false;
    Ref<SceneObject> m_AutoLoadedVisuals;

private:
    void RecordMaterials();
    void ShowGhostMaterial(bool isHighlighted);
    Routine WaitForAutoLoadersAndSetGhostVisuals();
};
}
