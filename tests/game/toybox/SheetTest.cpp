/*
 * Sets out one object per name in rows on a floor, looks at them with a tilted orthographic camera
 * and writes the picture as a PNG. The tests differ in the folder, the names, the columns, the
 * spacing, the pitch and whether things move. The light is made in the constructor and so is there
 * before any sheet is drawn. Nothing is asserted; the sheets are there to be looked at.
 */
#include "core/animation/PemboAnimator.h"
#include "core/extensions/EnumExtensions.h"
#include "engine/data/Files.h"
#include "engine/render/Light.h"
#include "engine/render/ParticleSystem.h"
#include "engine/resources/ResourceFolders.h"
#include "game/trains/looks/EngineBuilder.h"
#include "tests/engine/render/DrawingTest.h"

namespace game
{
// Draws all that is in the toy box on sheets, build/sheet-….png, for those who change something:
//     ./check --gtest_also_run_disabled_tests --gtest_filter='*Sheet*'
class SheetTest : public DrawingTest
{
protected:
    SheetTest()
    {
        const auto sun = m_World->Create("sun")->AddComponent<Light>();
        sun->SetColour({1, 0.975f, 0.935f});
        sun->SetIntensity(1.2f);
        sun->Owner()->SetLocalAngles({51, 315, 0});
        sun->Owner()->AddComponent<SkyLight>();
    }

    static std::vector<std::string> NamesIn(const std::string& folder)
    {
        std::vector<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator(ResourceFolders().front() / folder))
            if (file.is_regular_file())
                names.push_back(file.path().stem());
        // A directory is listed in no particular order, so sorting keeps each thing in the same
        // place from one run to the next.
        std::ranges::sort(names);
        return names;
    }

    void Draw(const std::string& sheet, const std::string& folder, const std::vector<std::string>& names, int columns, Vector2 apart,
              float pitch = 30, bool isMoving = false)
    {
        // Rounds up, so that a last row that is not full still counts: 25 names in 12 columns give
        // (25 + 11) / 12 = 3 rows. The columns must not be zero.
        const int rows = (int(names.size()) + columns - 1) / columns;
        for (std::size_t i = 0; i < names.size(); ++i)
        {
            const bool isEngine = folder.ends_with("Trains");
            // Engines share one prefab, and their names only choose the looks given to it below.
            // Elsewhere the name is the prefab itself.
            const Ref<SceneObject> object = Instantiate(Load<SceneObject>(isEngine ? folder + "/BaseTrain" : folder + "/" + names[i]));
            if (isEngine)
            {
                object->GetBelow<EngineBuilder>(true)->Initialize(AssetNameToEnum(names[i]));
                object->SetLocalAngles({0, 145, 0});
                object->Child("Effects")->SetActive(false);
            }
            // Fills rows from left to right, each nearer to the camera than the one before. With
            // 12 columns and a spacing of 1.15 by 2.6, index 13 lands in column 1 of row 1, at x
            // 1.15 and z -2.6.
            object->SetLocalPosition({float(int(i) % columns) * apart.x, 0, -float(int(i) / columns) * apart.y});
            if (folder.ends_with("Toys"))
                object->SetLocalAngles({0, 180, 0});
            if (const Ref<PemboAnimator> animator = object->Get<PemboAnimator>(); animator && isMoving)
                animator->PlayDefaultAnimation();
            // Particles play even on a sheet that is not moving, unlike the animator above.
            if (const Ref<ParticleSystem> particles = object->Get<ParticleSystem>())
                particles->Play();
        }
        const Ref<SceneObject> floor = m_World->Create("floor");
        floor->SetLocalPosition({0, -0.165f, 0});
        floor->SetLocalScale({200, 1, 200});
        const auto shown = floor->AddComponent<MeshRenderer>();
        shown->SetSharedMesh(Load<Mesh>("Models/Board/Tile"));
        shown->SetSharedMaterial(Load<Material>("Materials/Toys/Table"));
        shown->SetCastsShadow(false);

        const Ref<SceneObject> eye = m_World->Create("camera");
        const auto camera = eye->AddComponent<Camera>();
        const float wide = float(columns) * apart.x, deep = float(rows) * apart.y;
        camera->SetOrthographic(true);
        // Ground seen at a slant looks shorter by the sine of the pitch, and 1.6 is added for the
        // things standing on it. Three rows 2.6 apart at 30 degrees need about 7.8 * 0.5 + 1.6 =
        // 5.5. The factor 0.01745 turns degrees into radians.
        const float height = deep * std::sin(pitch * 0.01745f) + 1.6f;
        camera->SetHalfHeight(height / 2);
        camera->SetBackground(*Colour::Parse("FFEBC4"));
        eye->SetLocalAngles({pitch, 0, 0});
        // The first column stands at x 0, so half a spacing is taken off to find the middle: 12
        // columns 1.15 apart give 6.9 - 0.575 = 6.325. Stepping back by 30 does not change any
        // size, as the view is orthographic.
        eye->SetPosition(Vector3{wide / 2 - apart.x / 2, 0.4f, -deep / 2 + apart.y} - eye->Forward() * 30);
        // The picture's height follows from the view's proportions, so nothing is stretched: 5.5
        // high and 13.8 wide gives 717 pixels.
        camera->SetTarget(Texture::MakeTarget(1800, int(1800 * height / wide)));
        Run(isMoving ? 7 : 2);
        camera->Render();
        WriteFile(ResourceFolders().front().parent_path() / "build" / ("sheet-" + sheet + ".png"),
                  EncodePng(camera->Target()->ToPicture()));
        TakeLogged();
    }
};

TEST_F(SheetTest, DISABLED_Toys) { Draw("toys", "Prefabs/Visuals/Toys", NamesIn("Prefabs/Visuals/Toys"), 12, {1.15f, 2.6f}); }
TEST_F(SheetTest, DISABLED_Pieces) { Draw("pieces", "Prefabs/Visuals", NamesIn("Prefabs/Visuals"), 9, {3.3f, 4.2f}); }
TEST_F(SheetTest, DISABLED_Track) { Draw("track", "Prefabs/Visuals/Track", NamesIn("Prefabs/Visuals/Track"), 6, {1.2f, 1.2f}, 50); }
TEST_F(SheetTest, DISABLED_Terrains)
{
    Draw("terrains", "Prefabs/Visuals/Terrain", NamesIn("Prefabs/Visuals/Terrain"), 6, {1.0f, 1.0f}, 50);
}
// The names come from the materials, while the folder ending in Trains makes Draw build engines.
TEST_F(SheetTest, DISABLED_Engines) { Draw("engines", "Prefabs/GridObjects/Trains", NamesIn("Materials/Trains"), 13, {0.85f, 1.9f}, 25); }
// Whoever lives on a piece, in the middle of greeting a train.
TEST_F(SheetTest, DISABLED_Answers)
{
    std::vector<std::string> names = NamesIn("Animations");
    // An animation without a prefab of the same name has nothing to be shown on, and Draw loads a
    // prefab for each name.
    std::erase_if(names, [](const std::string& name) { return !HasResource("Prefabs/Visuals/" + name); });
    Draw("answers", "Prefabs/Visuals", names, 7, {1.6f, 2.6f}, 25, true);
}
// A third of a second after they began.
TEST_F(SheetTest, DISABLED_Effects)
{
    std::vector<std::string> names;
    for (const std::string folder : {"", "Train/", "Piece/", "Gear/"})
        for (const std::string& name : NamesIn("Prefabs/VFX/" + folder))
            if (name != "LoopPayoffProb")
                names.push_back(folder + name);
    Draw("effects", "Prefabs/VFX", names, 10, {2.4f, 3.4f}, 15, true);
}
}
