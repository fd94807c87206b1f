#pragma once

#include "core/singletons/SingletonComponent.h"
#include "core/time/Timer.h"

namespace game
{
class ARToolsController;
class ARUIController;
class BuilderMode;
class EngineARCameraManager;
class GridObject;

// The railway in the child's own room: on a table that the device's eye finds, or on that of a drawn room. There the child lays its
// layout down, walks around it, makes it larger, takes photos, and looks for a chest that hides on it.
//
// Others reach all that through here: tools work on the layout, the controls are what the child touches.
class ARController : public SingletonComponent<ARController>
{
    ENGINE_CLASS(ARController, SingletonComponent<ARController>)

public:
    // Once for each game scene, after the tutorial. A device without an eye has no tools and no controls.
    void Init();
    void TryInitializeNativeARSession();
    // The game scene closes.
    void CleanUp();

    bool IsSupported() const { return m_IsSupported; }
    bool IsActive() const { return m_IsActive; }
    bool IsARNativeSessionInitialized() const;

    // Something stands on the board, nobody paints, and a blueprint has all its ground.
    static bool IsLayoutReady();
    bool IsARActivationPossible() const;
    // The key that leads there; or nothing, while it leads nowhere.
    void ShowARActivationUIPanel();
    void HideAllARUI();
    bool IsTreasurePanelShown() const;

    // The game's screen has changed into this mode, and leaves it again.
    void Activate();
    void Deactivate();

    Ref<ARToolsController> GetARToolsController() const { return m_ARToolsController; }
    Ref<ARUIController> GetARUIController() const { return m_ARUIController; }

    // What the controls ask for.
    void OnARActivationButtonFired();
    void OnARReturnButtonFired();
    void OnLockButtonFired();
    void OnUnlockButtonFired();
    void OnZoomSliderMoved(float ratio);
    void OnPictureButtonFired();

protected:
    void OnFrame() override;
    void OnAppPause(bool isPaused) override;

private:
    void MakeTools();
    void PutPreviewGrid() const;

    // The key follows what happens on the board.
    void ListenToLayout();
    void OnPaintingStarted();
    void OnLayoutChanged();
    void OnGridObjectChanged(Ref<GridObject>) { OnLayoutChanged(); }
    // Now and then a chest hides on the layout in place of a gear.
    void OfferTreasureHunt(bool& isOffered);

    void CloseEye();
    void MuteSounds(bool isMuted) const;
    void OnChestIntroDone();
    void SayFindSurface();
    void StartTreasureHuntHint();
    void SayLookForTreasure();
    void StopTreasureHuntHint();

    Ref<EngineARCameraManager> m_EngineARCameraManager;
    // Lies on the table until the layout does.
    Ref<SceneObject> m_ARPreviewContainer, m_ARPreviewGridAnchor;

    Ref<ARToolsController> m_ARToolsController;
    Ref<ARUIController> m_ARUIController;
    Timer m_HintTimer, m_TreasureHuntHintTimer;
    bool m_IsInit = false, m_IsSupported = false, m_IsActive = false;
    // What the player had switched off before.
    bool m_WasSFXMuted = false, m_WasMusicMuted = false;
    // A chest waits: the first time that the layout is laid down it is introduced.
    bool m_IsIntro = false;
};
}
