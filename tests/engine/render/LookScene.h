/*
 * Builds scenes from the real models and materials for tests of looks and drawing costs. A
 * LookScene fills the current world as it is constructed: sun, board, track and trains, all placed
 * through Tile, which centres the grid on the origin. On a board of 9 by 6, tile (0, 0) lies at x
 * = -4 and z = -2.5. Callers may then add toys and a camera, which needs a target of the test's
 * choice. MakeColourfulToys is a scene of its own that varies nothing but place and tint.
 */
#pragma once

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"

namespace game
{
// A board with a loop of track, two trains and some toys: what the finished world should feel like, and what it costs.
class LookScene
{
public:
    LookScene(int columns, int rows) : m_Columns(columns), m_Rows(rows)
    {
        const auto sun = m_Root->AddComponent<Light>();
        sun->SetColour({1, 0.975f, 0.935f});
        sun->SetIntensity(1.2f);
        sun->Owner()->SetLocalAngles({51, 315, 0});
        sun->Owner()->AddComponent<SkyLight>();
        AddBoard();
        AddTrack();
        AddTrain(1, 0, 90, "ChuffoClassic", true);
        AddTrain(columns - 3, rows - 1, 270, "ChuffoAquatic", false);
    }

    // Everything starts with the same plain material and gets its colours as tints, so that things
    // with the same mesh can be drawn together. Both colours must be ones that Parse understands,
    // as its result is used at once. White is the tint that stands for no change.
    Ref<MeshRenderer> Add(const std::string& model, Vector3 position, float yaw = 0, const char* colour = "FFFFFF",
                          const char* trim = "FFFFFF", float scale = 1)
    {
        const Ref<SceneObject> object = World::Current().Create(model);
        object->SetLocalPosition(position);
        object->SetLocalAngles({0, yaw, 0});
        object->SetLocalScale({scale, scale, scale});
        const Ref<MeshRenderer> shown = object->AddComponent<MeshRenderer>();
        shown->SetSharedMesh(Load<Mesh>("Models/" + model));
        shown->SetSharedMaterial(Load<Material>("Materials/Toys/Plain"));
        shown->SetTint(*Colour::Parse(colour));
        shown->SetTrimTint(*Colour::Parse(trim));
        return shown;
    }

    // The middle of a tile's surface.
    Vector3 Tile(float column, float row) const { return {column - float(m_Columns - 1) / 2, 0, row - float(m_Rows - 1) / 2}; }

    Ref<Camera> AddCamera()
    {
        const Ref<SceneObject> object = World::Current().Create("camera");
        const Ref<Camera> camera = object->AddComponent<Camera>();
        object->SetPosition({3.6f, 5.4f, -7.6f});
        object->LookAt({0.25f, 0, -0.35f});
        camera->SetFieldOfView(27.1f);
        camera->SetBackground(*Colour::Parse("FFEBC4"));
        return camera;
    }

private:
    void AddBoard()
    {
        for (int column = 0; column < m_Columns; ++column)
            for (int row = 0; row < m_Rows; ++row)
            {
                // The sum leaves out the corner (5, 3), so the sand is an L of three tiles: (4,
                // 2), (4, 3) and (5, 2).
                const bool isSand = (column == 4 || column == 5) && (row == 2 || row == 3) && column + row < 8;
                Add("Board/Tile", Tile(float(column), float(row)), 0, isSand ? "F3D79B" : (column + row) % 2 ? "8CCB5E" : "6FB24A");
            }
        // The frame is turned by 90 degrees, so its own x runs along the rows and its own z along
        // the columns. On a board of 9 by 6 both factors are 1.
        Add("Board/Frame9x6", {0, 0, 0}, 90)->Owner()->SetLocalScale({float(m_Rows) / 6, 1, float(m_Columns) / 9});
        const Ref<MeshRenderer> table = Add("Board/Tile", {0, -0.36f, 0}, 0, "E9C79A");
        table->Owner()->SetLocalScale({40, 1, 40});
        table->SetCastsShadow(false);
    }

    void AddTrack()
    {
        // The straight pieces leave out the corners, which the four turns fill. A board of 9 by 6
        // gets 2 * 7 + 2 * 4 = 22 straight pieces.
        const int right = m_Columns - 1, top = m_Rows - 1;
        for (int column = 1; column < right; ++column)
            for (const int row : {0, top})
                Add("Track/StraightVertical", Tile(float(column), float(row)), 90);
        for (int row = 1; row < top; ++row)
            for (const int column : {0, right})
                Add("Track/StraightVertical", Tile(float(column), float(row)), 0);
        // One model serves all corners: clockwise from the top left, each is turned by 90 degrees
        // more.
        Add("Track/BottomRightTurn", Tile(0, float(top)), 0);
        Add("Track/BottomRightTurn", Tile(float(right), float(top)), 90);
        Add("Track/BottomRightTurn", Tile(float(right), 0), 180);
        Add("Track/BottomRightTurn", Tile(0, 0), 270);
    }

    void AddTrain(int column, int row, float yaw, const char* skin, bool hasWagons)
    {
        // On top of the rails.
        const auto place = [&](float at) { return Tile(at, float(row)) + Vector3{0, 0.099f, 0}; };
        // With wagons, the column marks the rear of the train. From column 1 the engine stands at
        // 3.2 and the wagons at 2.56 and 1.94. They trail towards lower columns, which is behind
        // the engine only at a yaw of 90.
        const float front = float(column) + (hasWagons ? 2.2f : 0);
        Add("Trains/Engine", place(front), yaw)->SetSharedMaterial(Load<Material>(std::string("Materials/Trains/") + skin));
        if (!hasWagons)
            return;
        Add("Trains/Wagon", place(front - 0.64f), yaw, "3E8EDE", "FFC93C");
        Add("Trains/Wagon", place(front - 1.26f), yaw, "FFC93C", "F58FA8");
    }

    int m_Columns, m_Rows;
    // Created before the constructor's body runs, so a world must be current by then. It carries
    // the sun alone; the other objects are not its children.
    Ref<SceneObject> m_Root = World::Current().Create("sun");
};

// A hundred toys of a hundred colours under one sun, and the camera that sees them all.
inline Ref<Camera> MakeColourfulToys()
{
    World& world = World::Current();
    const Ref<Light> sun = world.Create("sun")->AddComponent<Light>();
    sun->Owner()->SetLocalAngles({51, 315, 0});
    sun->Owner()->AddComponent<SkyLight>();
    for (int i = 0; i < 100; ++i)
    {
        // Toy 37 stands at x = 7 - 4.5 = 2.5 and z = 3 - 4.5 = -1.5. Mesh and material are the
        // same for all, which lets them share a draw call.
        const Ref<MeshRenderer> toy = world.Create("toy")->AddComponent<MeshRenderer>();
        toy->Owner()->SetLocalPosition({float(i % 10) - 4.5f, 0, float(i / 10) - 4.5f});
        toy->SetSharedMesh(Load<Mesh>("Models/Toys/Cottage1"));
        toy->SetSharedMaterial(Load<Material>("Materials/Toys/Plain"));
        toy->SetTint({float(i % 10) / 9, float(i / 10) / 9, 0.5f});
    }
    const Ref<Camera> camera = world.Create("camera")->AddComponent<Camera>();
    camera->Owner()->SetPosition({0, 12, -12});
    camera->Owner()->LookAt({0, 0, 0});
    return camera;
}
}
