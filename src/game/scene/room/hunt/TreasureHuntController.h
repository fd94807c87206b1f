#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/Layers.h"
#include "engine/tween/Tween.h"
#include "game/grid/pieces/TreasureAnchorComponent.h"

namespace game
{
class ARCameraWorldScale;
class ARHitController;
class ARTreasureHuntProgressionUI;
class BuilderMode;
class GridObject;
class Treasure;
class TreasurePayoff;

// Hides a chest with a gear on the layout, for the child to find by looking at it: one for each surprise bag.
class TreasureHuntController : public Component
{
    ENGINE_CLASS(TreasureHuntController, Component)

public:
    // One of them in each frame of the hunt: whether the child looks at the chest.
    Event<> m_OnScreenCenterOnTreasureArea, m_OnScreenCenterOutsideTreasureArea;

    void Init();
    // Finds out anew. An invitation that no longer holds is taken back.
    bool CheckIfHuntPossible();
    bool IsHuntPossible() const { return m_IsHuntPossible; }
    // A chest is on the layout.
    bool IsTreasureActive() const { return !m_ChosenGridObjects.empty(); }

    void OnARActivation();
    void OnARDeactivation();
    // The chest shows itself before it can be looked for.
    void OnIntroBegin();
    void OnIntroDone();
    // The piece on which it hides goes.
    void OnHidingPlaceLost(Ref<TreasureAnchorComponent> anchors);

    const std::vector<Ref<Treasure>>& Treasures() const { return m_Treasures; }
    Ref<Treasure> ShowCaseTreasure() const { return m_ShowCaseTreasure; }
    Ref<TreasurePayoff> GetTreasurePayoff() const { return m_TreasurePayoff; }
    // One that hides somewhere; none without.
    Ref<Treasure> RandomActivatedChest() const;
    Ref<GridObject> ChosenGridObject() const { return m_ChosenGridObjects.empty() ? nullptr : m_ChosenGridObjects.front(); }

    // Dims the room around a chest that shows itself, and lights it up again.
    Tween ShowDarkFader();
    Tween HideDarkFader();
    void HideDarkFaderAtOnce();

protected:
    void OnFrame() override;
    void OnDestroy() override { m_DarkFaderTween.Kill(); }

private:
    bool FindIfPossible();
    void UpdatePotentialGridObjects();
    bool IsOpen(const TreasureAnchor& place) const;
    void StartHunt();
    void SpawnChests(int count);

    bool CanCheckForTreasure() const;
    void CheckScreenCenterForTreasure();
    Ref<Treasure> CheckSphereCast() const;
    Ref<Treasure> CheckRayCast(const Treasure& seen) const;
    Ref<Treasure> ChestOf(const SceneObject& object) const;
    void OnTreasureFound();
    Tween FadeDark(float alpha);

    // A hunt uses the first.
    std::vector<Ref<Treasure>> m_Treasures;
    // The one that shows itself at the beginning.
    Ref<Treasure> m_ShowCaseTreasure;
    Ref<TreasurePayoff> m_TreasurePayoff;
    // What counts as a chest; and with it what may hide one.
    LayerSet m_TreasureLayer, m_RayCastLayerMask;
    Ref<Renderer> m_FaderRenderer;

    Ref<ARTreasureHuntProgressionUI> m_ARTreasureHuntProgressionUI;
    Ref<ARCameraWorldScale> m_ARCameraWorldScale;
    Ref<ARHitController> m_ARHitController;
    bool m_IsHuntPossible = false, m_IsHuntActive = false, m_IsIntroDone = false;
    Ref<Treasure> m_CurrentTreasureOnScreen;
    // Pieces that hide a chest.
    std::vector<Ref<GridObject>> m_ChosenGridObjects;
    // Those that could, and where.
    struct sHidingPlaces
    {
        Ref<GridObject> m_Piece;
        std::vector<TreasureAnchor> m_Anchors;
    };
    std::vector<sHidingPlaces> m_PotentionalTreasureGridObjects;
    Tween m_DarkFaderTween;
};
}
