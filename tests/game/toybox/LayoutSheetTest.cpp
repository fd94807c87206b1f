/*
 * Loads one layout, sets its trains going and writes two pictures with the same camera. The
 * builder's view has to be written first, because the camera is then taken off its parent and
 * moved to the engine for good. Apart from the files there is no result, as nothing is asserted.
 */
#include "engine/data/Files.h"
#include "engine/render/Light.h"
#include "engine/resources/ResourceFolders.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "tests/engine/render/DrawingTest.h"

namespace game
{
// Draws a packaged layout as the child sees it, build/layout-….png, and from behind its engine, build/drive-….png:
//     LAYOUT=CITY_BLOCK_Blueprint3 ./check --gtest_also_run_disabled_tests --gtest_filter='*LayoutSheet*'
class LayoutSheetTest : public DrawingTest
{
};

TEST_F(LayoutSheetTest, DISABLED_Draw)
{
    const char* const chosen = std::getenv("LAYOUT");
    // getenv returns null when LAYOUT is not set, and a string must not be built from null.
    const std::string id = chosen ? chosen : "Showcase1";
    Screen::SetShape(4.0f / 3);
    const auto sun = m_World->Create("sun")->AddComponent<Light>();
    sun->SetColour({1, 0.975f, 0.935f});
    sun->SetIntensity(1.1f);
    sun->Owner()->SetLocalAngles({50, 35, 0});
    sun->Owner()->AddComponent<SkyLight>();
    const Ref<BuilderMode> layout = BuilderMode::GetEmptyBuilderMode();
    layout->Initialize(id, false, true);
    layout->LoadGrid(true, true, false);
    Run(10);
    const Ref<TrainController> trains = layout->GetTrainController();
    // A layout may come without a train, but front() below needs at least one.
    if (trains->TrainsOnGrid().empty())
        GridObjectVehicle::SpawnNewTrainOnGrid("CHUFFO_CLASSIC");
    trains->SetTargetSpeed(TrainController::GO_SPEED);
    Run(90);
    const Ref<Camera> camera = layout->GetBuilderCamera()->GetCamera();
    camera->SetTarget(Texture::MakeTarget(1200, 900));
    camera->Render();
    // Saves whatever the camera's current target holds, so each call has to follow a Render. For
    // Showcase1 the first file is build/layout-Showcase1.png.
    const auto write = [&](const char* what)
    { WriteFile(ResourceFolders().front().parent_path() / "build" / (what + id + ".png"), EncodePng(camera->Target()->ToPicture())); };
    write("layout-");

    // As the engine's driver sees it.
    const Ref<SceneObject> engine = trains->TrainsOnGrid().front()->Owner();
    // With no parent left, nothing above the camera can carry it along once it is placed in the
    // world.
    camera->Owner()->AttachKeepingWorld({});
    camera->Owner()->SetPosition(engine->Child("CameraPlaces/Behind")->Position());
    camera->Owner()->LookAt(engine->Child("CameraPlaces/LookAt")->Position());
    camera->SetFieldOfView(60);
    // The camera now sits close to the engine, and a farther near plane could cut off what is
    // right in front of it.
    camera->SetNear(0.04f);
    camera->SetTarget(Texture::MakeTarget(1200, 675));
    camera->Render();
    write("drive-");
}
}
