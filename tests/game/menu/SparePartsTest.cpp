// Parts of the menu that wait for somebody to use them: in a scene of their own, made of the menu's.
#include "core/log/DisplayDebugButtons.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/menu/carousel/CameraBackgroundHandler.h"
#include "game/menu/view/FtuxChuffoBehaviour.h"
#include "game/menu/view/MainMenuUIController.h"
#include "game/menu/view/MapScreenShotTakerView.h"
#include "tests/game/menu/MenuTest.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
// Puts components into the menu's scene that it does not have by itself. A test calls Change
// before Open, because the scene has to be replaced before it is launched.
class SparePartsTest : public MenuTest
{
protected:
    // The menu with other words in its scene.
    void Change(const std::vector<std::pair<std::string, std::string>>& words)
    {
        // Each pair replaces the first place where its words are found, in a text already altered
        // by the pairs before it. The words must match the scene to the last space: if they are
        // not found, replace gets npos as its position and throws std::out_of_range.
        std::string scene = ReadText(ResourceFolders().front() / "Scenes/MainMenu.scene");
        for (const auto& [from, to] : words)
            scene.replace(scene.find(from), from.size(), to);
        ReplaceResource("Scenes/MainMenu.scene", scene);
    }
};

TEST_F(SparePartsTest, TheBackgroundBlendsByTheNearestTable)
{
    Keep({"A", "B"});
    // The handler is put in front of the menu's own one, and the wall it paints is added as a
    // sibling of the room, where "./Wall" finds it.
    Change({{R"({ "type": "MainMenuBackgroundHandler",)",
             R"({ "type": "CameraBackgroundHandler", "m_BackgroundRenderer": "./Wall", "m_BuilderModeTrayController": "../Tables" },
                { "type": "MainMenuBackgroundHandler",)"},
            {R"({ "name": "Room", "angles": [0, 90, 0] })",
             R"({ "name": "Wall", "components": [{ "type": "MeshRenderer", "m_Materials": ["Materials/Menu/WallLight"] }] },
                { "name": "Room", "angles": [0, 90, 0] })"}});
    Open();
    const Ref<CameraBackgroundHandler> background = Menu()->Owner()->Child("Background")->Get<CameraBackgroundHandler>();
    EXPECT_EQ(background->Ratio(), 1);
    // The first call has no sorted list to go by: it reports false and sets the ratio from 1 to 0.
    // The list is made further down by TryInitializeAndSortDataItemPriorityList.
    EXPECT_FALSE(background->UpdateColorRampsBasedOnPriority());
    EXPECT_EQ(background->Ratio(), 0) << "no table is known yet";
    const Ref<SceneObject> middle = Tables()->SelectedDataItem()->m_ToBeDisplayed;
    // With two tables, a quarter of the total width is half of one table's share. The view then
    // lies midway between them, hence the ratio of 0.5 below.
    middle->SetPosition(middle->Position() + Vector3{Tables()->TotalWidth() / 4, 0, 0});
    // Sorting comes after the move and before UpdateRatio, so that the ratio is worked out from
    // the new places.
    EXPECT_TRUE(background->TryInitializeAndSortDataItemPriorityList());
    background->UpdateRatio();
    EXPECT_NEAR(background->Ratio(), 0.5f, 0.01f);

    const Held<Texture> ramp = Texture::MakeTarget(4, 1);
    background->m_ColorRamps["COUNTRYSIDE"] = ramp;
    // Both names point to the same ramp, so the second slot must receive it whichever of the two
    // is taken as the next.
    background->m_CurrentBackgroundRampName = background->m_NextBackgroundRampName = "COUNTRYSIDE";
    background->UpdateRendererMaterial(true);
    // Read from the shared material and not from the wall, which shows that the ramp and the ratio
    // are written where other renderers can see them.
    const Ref<Material> shared = ToolProvider::SharedCameraBackgroundMaterial();
    EXPECT_EQ(shared->GetTexture(CameraBackgroundHandler::COLOR_RAMP_02), ramp);
    EXPECT_NEAR(shared->GetNumber(CameraBackgroundHandler::BLEND_RATIO), 0.5f, 0.01f);
    // The game has the same one.
    const Ref<SceneObject> room = Instantiate(Load<SceneObject>(GameConstants::ROOM_BACKGROUND_TEMPLATE_LOAD_PATH));
    EXPECT_EQ(room->GetBelow<CameraBackgroundHandler>()->Get<Renderer>()->SharedMaterial(), shared);
}

TEST_F(SparePartsTest, PicturesOfTheShowcasesAreTaken)
{
    // The ids begin with a capital letter, so Keep writes full layouts and there is something to
    // photograph.
    const std::vector<std::string> showcases{"Showcase1", "Showcase2", "Showcase3"};
    Keep(showcases);
    // Only the head of the view's entry is exchanged; the fields that follow it in the scene now
    // belong to the new type. Open still finds it through Menu(), so it has to be castable to
    // MainMenuView.
    Change({{R"({
          "type": "MainMenuView",)",
             R"({
          "type": "MapScreenShotTakerView", "m_SnapShotCamera": "./Camera", "m_TouchBlocker": "./Blocker", "m_ImageWidth": 32, "m_ImageHeight": 32,
          "m_TakePictureButton": "./Keys/One", "m_TakeAllPicturesButton": "./Keys/All",)"},
            {R"(        // It looks level,)", R"(        { "name": "Blocker", "components": [{ "type": "TouchBlocker" }] },
        { "name": "Keys", "components": [{ "type": "Canvas" }],
          "children": [{ "name": "One", "template": "Canvas/Button" }, { "name": "All", "template": "Canvas/Button" }] },
        // It looks level,)"}});
    Open();
    const Ref<SceneObject> all = Menu()->Owner()->Child("Keys/All");
    EXPECT_TRUE(all->IsActive());
    // Raises the button's event directly, so the test does not depend on where the key lies on the
    // screen.
    all->Get<Button>()->Clicked.Raise();
    Run(2);
    EXPECT_FALSE(all->IsActive()) << "it is at work";
    // The key is hidden during the work and comes back at its end, which makes it the sign that
    // all pictures are done. Looking for the files earlier could miss the last ones.
    EXPECT_TRUE(RunUntil([&] { return all->IsActive(); }, 300));
    const auto folder = DataFolder() / MapScreenShotTakerView::TexturePath();
    for (const std::string& id : showcases)
        EXPECT_TRUE(FileExists(folder / (id + MapScreenShotTakerView::TEXTURE_NAME_SUFFIX))) << id;
    // The keys are shown only with the debug buttons; switching those off takes effect in the next
    // step, without opening the menu again.
    DisplayDebugButtons::SetDisplayDebugButton(false);
    Run(1);
    EXPECT_FALSE(all->IsActive());
}

TEST_F(SparePartsTest, AMenuCanHaveAWayBackAndAShade)
{
    // The first pair fills in the references of the controller, the second adds the objects they
    // name. Both are needed, as the paths lead to children of the same object.
    Change({{R"("m_SubmissionButtonPanel": "./Arrows",)",
             R"("m_SubmissionButtonPanel": "./Arrows", "m_BackPanel": "./Back", "m_BackButton": "./Back/Key", "m_Darken": "./Shade",)"},
            {R"(            {
              "name": "NewLayout",)",
             R"(            { "name": "Shade" },
            { "name": "Back", "components": [{ "type": "UIPanel" }], "children": [{ "name": "Key", "template": "Prefabs/Menu/Key" }] },
            {
              "name": "NewLayout",)"}});
    Open();
    const Ref<MainMenuUIController> controls = Menu()->Owner()->GetBelow<MainMenuUIController>(true);
    const Ref<SceneObject> shade = controls->Owner()->Child("Shade");
    EXPECT_FALSE(shade->IsActive());
    controls->SetDarken(true);
    EXPECT_TRUE(shade->IsActive());

    // Both callbacks append to one string, so the comparison shows that each came once and in this
    // order.
    std::string pressed;
    controls->m_OnBackButtonFired = [&] { pressed += "back "; };
    controls->m_OnPlayBluePrintFired = [&] { pressed += "play "; };
    const Ref<UIPanel> back = controls->Owner()->Child("Back")->Get<UIPanel>();
    back->Show();
    // The back key is fired through its own event, which tests the wiring from button to callback;
    // the play callback is reached by calling the controller's method.
    back->Owner()->Child("Key")->Get<UIButton>()->ButtonFiredResponse.Raise();
    controls->OnPlayBluePrintFired();
    EXPECT_EQ(pressed, "back play ");
    controls->HidePanels(true, false);
    EXPECT_TRUE(back->IsHidden());
}

TEST_F(SparePartsTest, ARoomKeepsOneTable)
{
    const Ref<RoomEnvironmentHandler> room = Make<RoomEnvironmentHandler>("Room");
    const Ref<SceneObject> table = m_World->Create("Table");
    room->Owner()->SetPosition({3, 0, 0});
    room->SetTableTransform(table);
    // The second table must be ignored: the checks that follow all find the first one. It also
    // stays at the origin, although the room stands at 3.
    room->SetTableTransform(m_World->Create("Another"));
    EXPECT_EQ(table->Position(), Vector3());
    room->SetRoomVisibility(false);
    EXPECT_FALSE(table->IsActive());
    // The flag decides about a hidden table: with true it is handed out all the same, with false
    // the result is empty.
    EXPECT_EQ(room->GetTableTransform(true), table);
    EXPECT_FALSE(room->GetTableTransform(false));
}

TEST_F(SparePartsTest, AnEngineRidesInAndThenIntoTheLayout)
{
    ReplaceResource("Test/Ride.template", R"({
        "components": [{ "type": "FtuxChuffoBehaviour", "m_ChuffoObject": "./Engine", "m_IntroWaypoints": ["./A", "./B"],
                         "m_TransitionWaypoints": ["./B", "./C"], "m_EnterGridParticleEffect": "./Stars" }],
        "children": [{ "name": "Engine" }, { "name": "A" }, { "name": "B", "position": [10, 0, 0] }, { "name": "C", "position": [10, 0, 10] },
                     { "name": "Stars", "template": "Prefabs/Menu/Burst" }] })");
    // The fixture has saved the tutorial as completed, so this has to be undone before the ride is
    // made.
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, false);
    const Ref<FtuxChuffoBehaviour> ride = Instantiate(Load<FtuxChuffoBehaviour>("Test/Ride"));
    const Ref<SceneObject> engine = ride->Owner()->Child("Engine");
    int arrivals = 0;
    ride->m_OnTransitionSequenceEnded = [&] { ++arrivals; };
    Run(1);
    ride->StartIntroSequence();
    RunFor(2.5f);
    // The way in leads from x = 0 to x = 10, so the engine is about halfway after 2.5 seconds.
    // Three seconds later it must still be visible, ready for the second ride.
    EXPECT_NEAR(engine->Position().x, 5, 0.3f);
    RunFor(3);
    EXPECT_TRUE(engine->IsActive());

    ride->StartTransitionSequence();
    RunFor(5.2f);
    EXPECT_FALSE(engine->IsActive());
    // The engine is hidden exactly at the last waypoint, C, whose z is 10.
    EXPECT_EQ(engine->Position().z, 10);
    // The end is reported some time after the engine has vanished: not yet at 5.2 seconds, but
    // once by 7.2. Code that waits for the callback must not take the hidden engine for the end.
    EXPECT_EQ(arrivals, 0);
    RunFor(2);
    EXPECT_EQ(arrivals, 1);

    // As in the menu, which has no way for him to come in.
    Make<FtuxChuffoBehaviour>("Elsewhere")->StartIntroSequence();
}
}
