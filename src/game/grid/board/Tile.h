#pragma once

#include "engine/render/Renderer.h"
#include "game/grid/board/BoardPiece.h"

namespace game
{
class GridObject;

// One field of the board. It knows the piece that lies on it, the ghost that shows what belongs there, and the loose things
// that stand on the piece.
class Tile : public Component
{
    ENGINE_CLASS(Tile, Component)

public:
    // From 1 on, row by row from the corner of lowest x and z.
    int TileIndex() const { return m_TileIndex; }
    void SetTileIndex(int index) { m_TileIndex = index; }
    void SetTileRegion(std::string region) { m_Region = std::move(region); }
    // Whether the board takes fingers here.
    bool IsEditable() const { return m_IsEditable; }
    void SetIsEditable(bool isEditable) { m_IsEditable = isEditable; }
    // Where things that are placed here stand.
    Ref<SceneObject> AttachedObjectsAnchor() const { return m_AttachedObjectsAnchor; }

    // The piece that takes up the tile. It hides the ghost whose place it takes; loose things fall when neither is left.
    template <class Piece = GridObject>
    Ref<Piece> SnappedObject() const
    {
        return Cast<Piece>(m_SnappedObject);
    }
    void SetSnappedObject(Ref<BoardPiece> object);
    template <class Piece = GridObject>
    Ref<Piece> GhostObject() const
    {
        return Cast<Piece>(m_GhostObject);
    }
    void SetGhostObject(Ref<BoardPiece> object);
    bool IsEmpty() const { return !m_SnappedObject; }
    bool IsInGhostState() const { return bool(m_GhostObject); }

    void AddToAssociatedObjects(Ref<BoardPiece> object);
    void RemoveFromAssociatedObjects(Ref<BoardPiece> object);
    void DestroyAssociatedObjects(bool destroyImmediately);
    void DestroySnappedObject();
    void DestroyGhostObjects();

    Ref<Renderer> TileRenderer() const { return m_CurrentRenderer ? m_CurrentRenderer : m_TileRenderer; }
    // Keeps one of its two looks, unseen until somebody switches it on.
    void UpdateTileVisual(bool useAlternate);

protected:
    void OnDestroy() override;

private:
    std::string m_Region = "DefaultRegion";
    Ref<SceneObject> m_AttachedObjectsAnchor;
    bool m_IsEditable = true;
    Ref<Renderer> m_TileRenderer, m_AlternateRenderer;

    int m_TileIndex = 0;
    Ref<BoardPiece> m_SnappedObject, m_GhostObject;
    std::vector<Ref<BoardPiece>> m_AssociatedObjects;
    Ref<Renderer> m_CurrentRenderer;
};
}
