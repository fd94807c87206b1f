// Photographs what the tray holds, as the game itself shows it, for items.py. The third word is what a station gives.
//
//     echo TOYS Cottage1 - | photographer FOLDER       writes FOLDER/Cottage1.png
#include "core/extensions/EnumExtensions.h"
#include "engine/Engine.h"
#include "engine/data/Files.h"
#include "engine/data/Picture.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "game/stunts/rides/SpookyCastleGridObjectComponent.h"
#include "game/trains/looks/EngineBuilder.h"
#include "window/Window.h"

#include <iostream>

namespace game
{
namespace
{
// How the things of one tray are seen.
struct sView
{
    std::string m_Tray;
    // Below the folder of all visible templates.
    std::string m_Folder;
    float m_Pitch, m_Turn;
    // In units of the screen: of a tile, and the most that a thing may take.
    float m_Scale, m_Width, m_Height;
    // Who is seen from above lies in full light.
    float m_Sunshine = 1.25f;
};
const sView VIEWS[] = {
    {"ENGINES", "", 18, 140, 155, 160, 142},
    // As it will lie on the board: else nobody could tell one curve from another.
    {"TRACK_TRAY", "Track/", 58, 0, 134, 170, 142, 0.85f},
    {"STUNT_TRAY", "", 32, 35, 122, 200, 142},
    {"TOYS", "Toys/", 24, 145, 122, 170, 142},
    {"TERRAINS", "Terrain/", 32, 45, 102, 150, 142},
};
constexpr float PIXELS_PER_UNIT = 4, MARGIN = 4;

class Studio
{
public:
    Studio()
    {
        m_Camera->SetOrthographic(true);
        m_Camera->SetBackground(CLEAR);
        m_Camera->SetNear(-50);
        m_Camera->SetEnabled(false);
        m_Sun->SetColour({1, 0.975f, 0.935f});
        // Sharper edges would draw stripes on steep roofs.
        m_Sun->SetSoftness(0.07f);
        m_Sun->Owner()->AddComponent<SkyLight>();
    }

    Picture Photograph(Ref<SceneObject> thing, const sView& view)
    {
        m_Camera->Owner()->SetAngles({view.m_Pitch, 0, 0});
        // The light of the controls: over the left shoulder of whoever looks.
        m_Sun->Owner()->SetForward(m_Camera->Owner()->Rotation() * Vector3{0.37f, -0.62f, 0.7f});
        m_Sun->SetIntensity(view.m_Sunshine);
        thing->SetAngles({0, view.m_Turn, 0});
        // What comes by itself has come then.
        for (int i = 0; i < 3; ++i)
            World::Current().Step(0.02f);

        const Bounds seen = SeenBounds(thing);
        const Vector3 size = seen.Size();
        const float scale = std::min({view.m_Scale, view.m_Width / size.x, view.m_Height / size.y});
        const int width = int(std::ceil((size.x * scale + 2 * MARGIN) * PIXELS_PER_UNIT)),
                  height = int(std::ceil((size.y * scale + 2 * MARGIN) * PIXELS_PER_UNIT));
        m_Camera->SetHalfHeight(float(height) / PIXELS_PER_UNIT / scale / 2);
        m_Camera->Owner()->SetPosition(m_Camera->Owner()->Rotation() * seen.Centre());
        const Held<Texture> film = Texture::MakeTarget(width, height);
        m_Camera->SetTarget(film);
        m_Camera->Render();
        return film->ToPicture();
    }

private:
    // As the camera sees them: to the right, up and away.
    Bounds SeenBounds(Ref<SceneObject> thing) const
    {
        const Quaternion toCamera = m_Camera->Owner()->Rotation().Inverse();
        Bounds bounds;
        for (const Ref<MeshRenderer>& renderer : thing->GetAllBelow<MeshRenderer>())
            if (renderer->SharedMesh() && renderer->IsActiveAndEnabled())
                for (const sVertex& vertex : renderer->SharedMesh()->Vertices())
                    bounds.Add(toCamera * renderer->Owner()->ToWorld(vertex.m_Position));
        return bounds;
    }

    Ref<Camera> m_Camera = World::Current().Create("camera")->AddComponent<Camera>();
    Ref<Light> m_Sun = World::Current().Create("sun")->AddComponent<Light>();
};

Ref<SceneObject> MakeEngine(const std::string& id)
{
    const Ref<SceneObject> whole = Load<SceneObject>("Prefabs/GridObjects/Trains/BaseTrain");
    const Ref<EngineBuilder> builder = Instantiate(whole->GetBelow<EngineBuilder>(true));
    builder->Owner()->SetLocalPosition({});
    builder->Initialize(AssetNameToEnum(id));
    return builder->Owner();
}

// The drawbridge of a castle, let down.
void AddDrawbridge(const std::string& id, Ref<SceneObject> piece)
{
    const Ref<SceneObject> item = Load<SceneObject>("Prefabs/GridObjects/Stunts/" + id);
    if (const Ref<SceneObject> gate = item ? item->Child("Gate") : nullptr)
    {
        const Ref<SceneObject> copy = Instantiate(gate, piece);
        copy->SetLocalPosition(gate->LocalPosition());
        copy->SetLocalRotation(gate->LocalRotation());
        copy->Child("Pivot")->SetLocalAngles({SpookyCastleGridObjectComponent::END_ROTATION_X, 0, 0});
    }
}

// What a station gives lies ready on its platform.
void AddCargo(const std::string& id, const std::string& load, Ref<SceneObject> piece)
{
    const Ref<SceneObject> platform = Load<SceneObject>("Prefabs/GridObjects/Stunts/" + id)->Child("Cargo");
    const Ref<SceneObject> cargo = Instantiate(Load<SceneObject>("Prefabs/Visuals/Loads/" + load), piece);
    cargo->SetLocalPosition(platform->LocalPosition());
    cargo->SetLocalScale(platform->LocalScale());
}

// Its rails with it, where it has none of its own, and what bursts. Some stand across the way of another.
Ref<SceneObject> MakePiece(const std::string& id, const std::string& folder, const std::string& load)
{
    const Ref<SceneObject> piece = World::Current().Create(id), within = World::Current().Create("turned", piece);
    std::string look = id;
    if (!HasResource("Prefabs/Visuals/" + folder + look))
    {
        look = look.substr(0, look.find("Horizontal")) + "Vertical";
        within->SetLocalAngles({0, 90, 0});
    }
    const Ref<SceneObject> original = Load<SceneObject>("Prefabs/Visuals/" + folder + look);
    if (!original)
        return {};
    Instantiate(original, within);
    if (HasResource("Models/Pieces/" + look))
        Instantiate(Load<SceneObject>("Prefabs/Visuals/Track/StraightVertical"), within);
    if (HasResource("Prefabs/Visuals/Flying/" + look))
        Instantiate(Load<SceneObject>("Prefabs/Visuals/Flying/" + look), within);
    AddDrawbridge(id, within);
    if (load != "-")
        AddCargo(id, load, within);
    // Turned with the others, their hoops would be seen from the edge.
    if (id.starts_with("FireHoop"))
        within->SetLocalAngles({0, -50, 0});
    return piece;
}

void PhotographAll(const std::filesystem::path& folder)
{
    std::string tray, id, load;
    while (std::cin >> tray >> id >> load)
    {
        // What moves on a thing stands as at the beginning, whoever was photographed before.
        const World world;
        Studio studio;
        const auto view = std::ranges::find(VIEWS, tray, &sView::m_Tray);
        const Ref<SceneObject> thing = tray == "ENGINES" ? MakeEngine(id) : MakePiece(id, view->m_Folder, load);
        if (thing && tray == "TRACK_TRAY")
            Instantiate(Load<SceneObject>("Prefabs/Visuals/Terrain/ShortGreenGrass"), thing);
        if (!thing)
        {
            std::cerr << "nothing shows " << id << '\n';
            continue;
        }
        WriteFile(folder / (id + ".png"), EncodePng(studio.Photograph(thing, *view)));
    }
}
}
}

int main(int, char** arguments)
{
    engine::Window window({.m_Width = 64, .m_Height = 64, .m_IsOffscreen = true});
    game::PhotographAll(arguments[1]);
}
