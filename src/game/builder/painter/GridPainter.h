#pragma once

#include "core/touch/TouchableComponent.h"
#include "engine/physics/Collider.h"
#include "game/catalogue/PlayState.h"

namespace game
{
enum class eTerrainType;
class Board;
class GridObject;
class GridPainterTouchEffect;
class Tile;

// Paints the ground with a fingertip, as long as the tray of grounds is open: each tile that the brush crosses becomes what was chosen
// there. The tutorial's hand paints with it too; what that has painted vanishes again.
class GridPainter : public Component, public ITouchable
{
    ENGINE_CLASS(GridPainter, Component)

public:
    static constexpr const char* PAINTER_LAYER_ID = "GridPainter";
    static constexpr const char* PAINTER_SFX_LOOP_TAG = "PainterSFXLoopTag";
    // In pixels, from the finger to the brush: it doesn't hide what it paints.
    static constexpr Vector2 NON_HINT_PAINTER_OFFSET{-45, 50};
    static constexpr float ROAMING_OBJECT_ANIMATION_DURATION = 0.2f;

    Event<> m_OnPaintingStarted, m_OnPaintingStopped, m_OnPaintingObjectChanged;

    // As it is on this screen.
    static Vector2 BrushOffset();

    void Initialize(Ref<Board> board);
    void CleanUp();

    // By the ground's item id, such as "ShortGreenGrass". The tray calls it in every frame.
    void StartPainting(const std::string& itemID, bool isTerrain);
    void StopPainting();
    // Takes fingers.
    bool IsPainterActive() const { return PlayState::Now().m_IsPainting; }
    bool IsPainting() const { return m_IsPainting; }
    // Not the hand that shows how.
    bool IsFingerPainting() const { return m_IsPainting && !m_IsPaitingHint; }
    // With the chosen ground. In a blueprint only where that is still wanted.
    bool CanPaint(const Tile& tile) const;

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;
    // Those of the hand that shows how it is done.
    void OnHintTouchStarted(const TouchEvent& event);
    void OnHintTouchMoved(const TouchEvent& event);
    void OnHintTouchEnded(const TouchEvent& event);

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    void ActivatePainter(bool isActive);
    void DropPaintedGridObject();
    // A real finger does it, too.
    void StopHint();
    void Stroke(Vector2 brush, Vector2 way);
    Ref<Tile> TileAt(Vector2 position) const;
    Ref<Tile> FindTile(Vector2 brush) const;
    bool CheckForDraw(Vector2 brush);
    bool Draw(Ref<Tile> tile);
    bool DrawAlong(Vector2 brush, Vector2 way);
    void PlayPaintingSound();
    void StopPaintingSound();

    eTerrainType PaintedType() const;
    Ref<GridObject> MakeClone(const Tile& tile) const;
    void DrawTerrain(Ref<Tile> tile);
    void DrawBlueprintTerrain(Ref<Tile> tile);
    void RepositionRoamingObjects(Ref<Tile> tile);
    void DrawHintTerrain(Ref<Tile> tile);
    void RemoveHintTerrains();

    Ref<Collider> m_Collider;
    Ref<SceneObject> m_SourceContainer;
    Ref<GridPainterTouchEffect> m_TouchEffect;

    Ref<Board> m_Board;
    // What each painted tile gets a copy of. Kept far away.
    Ref<GridObject> m_PaintedGridObject;
    TouchableComponent m_TouchComponent{this, true};
    bool m_IsPainting = false;
    std::string m_PaitingObjectId;
    std::map<int, Ref<GridObject>> m_HintTileIndexToGridObjects;
    bool m_IsPaitingHint = false;
};
}
