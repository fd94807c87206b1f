#pragma once

#include "core/touch/TouchManager.h"
#include "engine/render/Screen.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/tray/BuilderDraggableItemContainer.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/CustomToggleButtonGroup.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/GameConstants.h"
#include "game/scene/BuilderView.h"
#include "game/scene/gears/GearController.h"
#include "game/scene/hud/GameUIController.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/trains/camera/NavigationHandler.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/RailwayTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIToggleButton.h"
#include "ui/widgets/lists/ScrollData.h"
#include "window/Sight.h"

namespace game
{
// The game's screen with its tray, and a child that has been through the tutorial.
class PlayTest : public RailwayTest
{
protected:
    using eTray = eGridObjectType;

    PlayTest();

    void OpenScreen();
    // With this layout, and until the tray is there.
    void Open(const std::string& id = GameConstants::EMPTY_BUILDER_ID);
    void WaitForTray();

    static Ref<GameUIController> Hud() { return ToolProvider::GetGameUIController(); }
    static Ref<TrayController> Tray() { return Hud() ? Hud()->GetTrayController() : nullptr; }
    static Ref<BuilderScrollItemController> Items() { return ToolProvider::GetTrayItems(); }
    static Ref<NavigationCamera> DrivingCamera() { return Hud()->GetNavigationHandler()->GetNavigationCamera(); }

    // The tray, in its order.
    static std::string Offered();
    static Ref<BuilderScrollDataItem> Item(const std::string& id);
    static Ref<BuilderDraggableItemContainer> Slot(const std::string& id);

    // Where things are on the screen.
    static Vector2 OnScreen(Ref<SceneObject> control);
    using RailwayTest::OnScreen;

    // A finger. It stays where it is until it is moved or lifted.
    void Press(Vector2 place, int finger = 0);
    void Move(Vector2 place, int finger = 0);
    void Lift(int finger = 0);
    void Tap(Vector2 place);

    void OpenTab(eTray tray);
    // Scrolls there first, if it is out of sight.
    Vector2 Find(const std::string& id);
    // Out of the tray and onto the board, as a child does it.
    void Build(const std::string& id, Vector3 place);
    void Build(const std::string& id, int column, int row) { Build(id, Above(column, row)); }
    void BuildRing();
    // The middle row of the board.
    void PaintMiddle(const std::string& ground, int from, int to);
    void CollectGear();
    // Onto the first straight piece without anybody on it.
    void AddEngine(const std::string& id);

    // Draws the way that a hand has drawn, and taps what is tapped. False when that leads nowhere.
    bool FollowHints(const std::function<bool()>& isOver);
};
}
