/*
 * Keeps what occupies a tile, the snapped piece, the ghost and the loose things, and clears it
 * away with the tile. The two setters just store a piece: the one before isn't destroyed, so
 * whoever replaces it must see to that first. Once both slots are empty, the setters start the
 * deletion of the loose things; the Destroy methods empty a slot without this check.
 */
#include "game/grid/board/Tile.h"

#include "core/extensions/ListExtensions.h"

namespace game
{
ENGINE_FIELDS(Tile, m_Region, m_AttachedObjectsAnchor, m_IsEditable, m_TileRenderer, m_AlternateRenderer)

namespace
{
void DestroyObject(Ref<BoardPiece>& object)
{
    if (object)
        Destroy(object->Owner());
    object = nullptr;
}
}

void Tile::OnDestroy()
{
    // Whatever is left then goes with the world.
    if (IsQuitting())
        return;
    DestroyAssociatedObjects(true);
    DestroySnappedObject();
    DestroyGhostObjects();
}

void Tile::SetSnappedObject(Ref<BoardPiece> object)
{
    m_SnappedObject = object;
    if (!m_SnappedObject && !m_GhostObject)
        DestroyAssociatedObjects(false);
    else if (m_SnappedObject && m_GhostObject && m_SnappedObject->Owner()->Name() == m_GhostObject->Owner()->Name())
        m_GhostObject->HideBelow(*m_SnappedObject);
}

void Tile::SetGhostObject(Ref<BoardPiece> object)
{
    m_GhostObject = object;
    if (!m_SnappedObject && !m_GhostObject)
        DestroyAssociatedObjects(false);
}

void Tile::AddToAssociatedObjects(Ref<BoardPiece> object) { AddIfNewAndValid(m_AssociatedObjects, object); }
void Tile::RemoveFromAssociatedObjects(Ref<BoardPiece> object) { RemoveIfExists(m_AssociatedObjects, object); }

void Tile::DestroyAssociatedObjects(bool destroyImmediately)
{
    // They take themselves off the list on their way out.
    for (const Ref<BoardPiece>& object : std::exchange(m_AssociatedObjects, {}))
        if (object)
            object->StartDeletionProcess(destroyImmediately, false);
}

void Tile::DestroySnappedObject() { DestroyObject(m_SnappedObject); }
void Tile::DestroyGhostObjects() { DestroyObject(m_GhostObject); }

void Tile::UpdateTileVisual(bool useAlternate)
{
    if (!m_AlternateRenderer)
        return;
    // The choice is for good: the next line destroys the whole object of the other look, so each
    // renderer needs an object of its own.
    m_CurrentRenderer = useAlternate ? m_AlternateRenderer : m_TileRenderer;
    DestroyNow((useAlternate ? m_TileRenderer : m_AlternateRenderer)->Owner());
    m_CurrentRenderer->SetEnabled(false);
}
}
