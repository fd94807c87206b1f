// What it costs to show the toys.
#include "engine/render/Light.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/catalogue/GameConstants.h"
#include "game/scene/BuilderView.h"
#include "game/trains/looks/EngineBuilder.h"
#include "persistence/saving/SaveManager.h"
#include "tests/engine/render/DrawingTest.h"
#include "tests/engine/render/Look.h"
#include "ui/flow/FlowManager.h"

namespace game
{
class DrawCallTest : public DrawingTest
{
protected:
    static int Draw(Ref<Camera> camera)
    {
        camera->SetTarget(Texture::MakeTarget(1280, 720));
        // Taking the count also empties it, so this drops what was drawn earlier and the second
        // call returns the calls of this one picture.
        GraphicsCard::TakeDrawCalls();
        camera->Render();
        return GraphicsCard::TakeDrawCalls();
    }
};

TEST_F(DrawCallTest, AFullBoardTakesLessThan600)
{
    // With 1048576 frames to a picture, the long wait below passes practically without drawing.
    Screen::SetFramesPerPicture(1 << 20);
    // Both values must be saved before the launch, which then goes to Showcase1 instead of a
    // first-time start.
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_BUILDER_ID, std::string("Showcase1"));
    FlowManager::Instance()->Launch("XML/Flow", "GAME_SCENE");
    const auto layout = [] { return ToolProvider::GetCurrentBuilderMode(); };
    // There may be no builder mode yet while the scene opens, so layout() is tested before it is
    // used.
    ASSERT_TRUE(RunUntil([&] { return BuilderView::IsOpen() && layout() && layout()->IsVisualLoaded(); }));
    Run(60);
    EXPECT_LT(Draw(layout()->GetBuilderCamera()->GetCamera()), 600);
}

TEST_F(DrawCallTest, AnEngineWithItsShadowTakesLessThan8)
{
    const auto sun = m_World->Create("sun")->AddComponent<Light>();
    sun->Owner()->SetLocalAngles({51, 315, 0});
    sun->Owner()->AddComponent<SkyLight>();
    const Ref<SceneObject> engine = Instantiate(Load<SceneObject>("Prefabs/GridObjects/Trains/BaseTrain"));
    engine->GetBelow<EngineBuilder>(true)->Initialize("CHUFFO_CLASSIC");
    Run(5);
    const Ref<Camera> camera = MakeCamera();
    // The limit is strict: seven calls at most, for the engine and its shadow together.
    EXPECT_LT(Draw(camera), 8);
}
}
