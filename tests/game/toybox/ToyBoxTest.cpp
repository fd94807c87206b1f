/*
 * Checks the game's content against itself: the tray lists, toybox.txt, templates, models, voices,
 * pictures and sounds. The functions at the top take a mesh apart into triangles, edges or
 * connected parts, and the tests feed them with what they find in the resource folders or through
 * ItemsOf. Some tests go from the trays to the files and others from the files back, so that a
 * lack on either side shows. Loops mostly use EXPECT or gather names in a list, and one run
 * therefore tells about many faults at once.
 */
#include "audio/VoiceoverResource.h"
#include "core/extensions/EnumExtensions.h"
#include "engine/data/Characters.h"
#include "engine/data/Files.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/resources/ResourceFolders.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/grid/pieces/GridObject.h"
#include "persistence/configuration/PackDefinition.h"
#include "tests/support/GameTest.h"
#include "ui/loading/Loader.h"
#include "ui/widgets/sprites/PemboSpriteAtlasData.h"

#include <gmock/gmock.h>

#include <array>
#include <sstream>

namespace game
{
using Global::TrayItemData;
using Global::Utilities::JsonUtilities;

namespace
{
// The names come back in the order of the list, which matters where a test compares two of these
// vectors.
std::vector<std::string> ItemsOf(const char* tray)
{
    std::vector<std::string> items;
    for (const JsonValue& entry : JsonUtilities::GetArrayListFromJson(TrayItemData::TRAYS_DEFINITION_PATH, tray))
        items.push_back(entry.To<std::string>());
    return items;
}

// Without what comes with it later on, such as its ground.
void FindGaps(const SceneObject& object, const std::string& item, std::vector<std::string>& gaps)
{
    // A renderer without a mesh would simply draw nothing, so it is noted by the name of its
    // object.
    for (const Ref<MeshRenderer>& renderer : object.GetAllBelow<MeshRenderer>(true))
        if (!renderer->SharedMesh())
            gaps.push_back(item + ": " + renderer->Owner()->Name() + " has no model");
    // Parts that a loader brings are loaded here and searched in the same way, still under the
    // name of the tray's item, so that the message leads back to the toy. Loaders must not lead
    // back to an object that holds them, or the search would not end.
    for (const Ref<Loader>& loader : object.GetAllBelow<Loader>(true))
        for (const sAssetKeyValuePair& part : loader->AssetPathList())
            if (const Ref<SceneObject> loaded = Load<SceneObject>(part.AssetPath))
                FindGaps(*loaded, item, gaps);
            else
                gaps.push_back(item + ": " + part.AssetPath + " is missing");
}
}

// Whether a model covers a train that runs through the middle of it.
bool CoversTheTrack(const Mesh& model)
{
    // Higher than any train, and lower than the hop of one that turns round.
    constexpr float ABOVE = 0.9f, BELOW = 1.5f;
    const auto& corners = model.Vertices();
    const auto& triangles = model.Triangles();
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
    {
        // The three corners are gathered into a box, so the test below asks about the extent of
        // the triangle and not about its exact surface.
        Bounds part;
        for (std::size_t corner = i; corner < i + 3; ++corner)
            part.Add(corners[triangles[corner]].m_Position);
        // The box must reach across x = 0, the middle of the track, and its lowest corner must lie
        // between the two heights. A triangle from x = -0.5 to 0.5 whose lowest corner is at 1.0
        // counts; one that slopes from 0.5 up to 1.2 does not, as its lowest corner is at 0.5.
        if (part.m_Min.x <= 0 && part.m_Max.x >= 0 && part.m_Min.y > ABOVE && part.m_Min.y < BELOW)
            return true;
    }
    return false;
}

// Two triangles run along the edge between them in opposite directions, unless one of them is inside out, and so a hole.
int CountHoles(const Mesh& model)
{
    using Corner = std::array<float, 3>;
    // How many triangles run along an edge in this direction; the way back is a key of its own.
    std::map<std::pair<Corner, Corner>, int> edges;
    const auto cornerAt = [&](std::size_t i)
    {
        // Edges go by place and not by the number of the vertex, since neighbours may have
        // vertices of their own at the same corner. The places must be exactly equal to be taken
        // as one.
        const Vector3 place = model.Vertices()[model.Triangles()[i]].m_Position;
        return Corner{place.x, place.y, place.z};
    };
    // Adding 2 on the left rather than taking it from the size keeps an empty list from wrapping
    // round to a huge number.
    for (std::size_t i = 0; i + 2 < model.Triangles().size(); i += 3)
        for (std::size_t k = 0; k < 3; ++k)
            ++edges[{cornerAt(i + k), cornerAt(i + (k + 1) % 3)}];
    // Triangles A-B-C and A-B-D both run from A to B: that edge counts 2 and B to A is absent,
    // which makes one hole. With B-A-D in place of the second, each direction counts 1 and nothing
    // is found. An edge with a single triangle, as at an open border, is not counted.
    return int(std::ranges::count_if(
        edges, [&](const auto& edge) { return edge.second == 2 && !edges.contains({edge.first.second, edge.first.first}); }));
}

// What is built in one piece, such as a wheel or a chimney.
struct sModelPart
{
    Bounds m_Bounds;
    // One box for each triangle, as the box around the whole part also covers its hollows.
    std::vector<Bounds> m_Triangles;
    // The point from which the volume is measured. Any fixed point would do for a closed part; one
    // on the part itself keeps the numbers small.
    Vector3 m_FirstCorner;
    // Less than nothing when it is inside out.
    float m_Volume = 0;

    // The cheap comparison of the whole boxes comes first. Then some triangle of each part must
    // meet the box of the other, so a ball in the middle of a wide ring doesn't touch it, though
    // the box of the ring encloses the ball. It remains a test of boxes: parts that pass very
    // close by each other can count as touching.
    bool Touches(const sModelPart& other) const
    {
        const auto meets = [](const std::vector<Bounds>& triangles, const Bounds& bounds)
        { return std::ranges::any_of(triangles, [&](const Bounds& triangle) { return triangle.Meets(bounds); }); };
        return m_Bounds.Meets(other.m_Bounds) && meets(m_Triangles, other.m_Bounds) && meets(other.m_Triangles, m_Bounds);
    }
};
// Joins the corners of each triangle into sets, and gives every set that remains separate a part
// of its own. The first pass over the triangles only joins; the second collects boxes and volumes
// once the sets are final.
std::vector<sModelPart> PartsOf(const Mesh& model)
{
    // Corners at the same place belong to the same part.
    std::map<std::array<float, 3>, std::size_t> places;
    // For each place the number of another one in the same set. A place that holds its own number
    // stands for the whole set.
    std::vector<std::size_t> next;
    const auto partAt = [&](std::size_t corner)
    {
        // Each step also makes the place point to the one after next, which shortens the chain for
        // later searches.
        while (next[corner] != corner)
            corner = next[corner] = next[next[corner]];
        return corner;
    };
    const auto placeOf = [&](std::size_t i) { return model.Vertices()[model.Triangles()[i]].m_Position; };
    const auto numberOf = [&](std::size_t i)
    {
        const Vector3 place = placeOf(i);
        // A new place gets the next free number, which is the index of the entry added right
        // below. The map and the vector must therefore grow together.
        const auto [known, isNew] = places.try_emplace({place.x, place.y, place.z}, next.size());
        if (isNew)
            next.push_back(next.size());
        return partAt(known->second);
    };
    for (std::size_t i = 0; i + 2 < model.Triangles().size(); i += 3)
        for (const std::size_t other : {i + 1, i + 2})
            next[numberOf(other)] = numberOf(i);
    std::map<std::size_t, sModelPart> parts;
    for (std::size_t i = 0; i + 2 < model.Triangles().size(); i += 3)
    {
        // During the first pass this number could still change with the next triangle. By now all
        // are joined, and corners of one part lead to the same number.
        sModelPart& part = parts[numberOf(i)];
        const Vector3 a = placeOf(i), b = placeOf(i + 1), c = placeOf(i + 2);
        if (part.m_Triangles.empty())
            part.m_FirstCorner = a;
        Bounds triangle;
        for (const Vector3 corner : {a, b, c})
            triangle.Add(corner), part.m_Bounds.Add(corner);
        part.m_Triangles.push_back(triangle);
        // Each triangle and the first corner span a pyramid whose volume has a sign. With the
        // first corner at the origin, a = (1, 0, 0), b = (0, 1, 0) and c = (0, 0, 1) give 1/6;
        // with b and c swapped it is -1/6. The sum over a closed part is its volume, negative if
        // its triangles are wound the other way.
        part.m_Volume += Vector3::Dot(a - part.m_FirstCorner, Vector3::Cross(b - a, c - a)) / 6;
    }
    std::vector<sModelPart> all;
    for (auto& [number, part] : parts)
        all.push_back(std::move(part));
    return all;
}

class ToyBoxTest : public GameTest
{
};

// Compares toybox.txt with the trays and with what is rewarded at the start, row by row.
TEST_F(ToyBoxTest, TheTraysHoldWhatItsListSaysAndChildrenWinTheRest)
{
    // These are expected to be rewarded although their rows need not say "free".
    const std::set<std::string> given{"StandardBoostVertical", "MerrowbyStationRoofTunnelVertical", "StandardSpinRail"};
    WinnableObjectManager::Instance()->LoadWinnableItems();
    std::map<std::string, std::vector<std::string>> listed;
    std::istringstream rows(ReadText(ResourceFolders().front().parent_path() / "content/look/toybox.txt"));
    for (std::string row; std::getline(rows, row);)
    {
        std::vector<std::string> cells;
        std::istringstream text(row);
        // Cells are split at the bars and trimmed. A row "toy | x | Name | free" yields the tray's
        // kind in cell 0, the item in cell 2 and the way to get it in cell 3.
        for (std::string cell; std::getline(text, cell, '|');)
            cells.emplace_back(Trim(cell));
        // Must come before the cells are used below, because blank lines and remarks have fewer
        // than four.
        if (row.starts_with('#') || cells.size() < 4)
            continue;
        const std::string& name = cells[2];
        listed[cells[0]].push_back(name);
        EXPECT_EQ(GenericFunctions::IsItemRewarded(name), cells[3] == "free" || given.contains(name)) << name;
    }
    // The order has to agree as well, not just the names. A kind without a row becomes an empty
    // list here, so its tray would have to be empty too.
    for (const auto& [kind, tray] : {std::pair("track", "TRACK_TRAY"), {"stunt", "STUNT_TRAY"}, {"toy", "TOYS"}, {"ground", "TERRAINS"}})
        EXPECT_EQ(ItemsOf(tray), listed[kind]) << "run content/toy or content/piece after a change of toybox.txt";
}

// The comparison works both ways: a listed roof whose model leaves the track open fails just like
// a covering model that isn't listed.
TEST_F(ToyBoxTest, WhatCoversTrainsCountsAsARoof)
{
    const auto& roofs = Global::GridObjectData::Get().ROOFTOP_GRID_OBJECTS;
    for (const std::string& item : ItemsOf("STUNT_TRAY"))
    {
        // Some that lie across are the same as those that stand upright.
        std::string model = "Models/Pieces/" + item;
        // Everything from "Horizontal" on is replaced, so a name like RoofHorizontalB would look
        // for the model RoofVertical. The list of roofs is still asked for the item's own name.
        if (const std::size_t at = model.find("Horizontal"); at != std::string::npos)
            model.replace(at, std::string::npos, "Vertical");
        // Items without a model of that name in this folder are passed over.
        if (HasResource(model))
            EXPECT_EQ(std::ranges::find(roofs, item) != roofs.end(), CoversTheTrack(*Load<Mesh>(model)))
                << "run content/piece after a change of its model: " << item;
    }
}

// Whoever adds a toy to a tray and forgets something is told here what.
TEST_F(ToyBoxTest, WhatTheTraysNameIsThereAndCanBeSeenAndHeard)
{
    // Gaps are gathered and compared with nothing at the very end, so that one run names them all.
    std::vector<std::string> gaps;
    const auto need = [&](bool isThere, const std::string& item, const std::string& what)
    {
        if (!isThere)
            gaps.push_back(item + ": " + what + " is missing");
    };
    // An empty line means that the narrator has nothing to say for this item, which is no gap.
    const auto needVoice = [&](const std::string& item, const std::string& line)
    { need(line.empty() || Load<VoiceoverResource>("Voiceovers/" + line), item, "what the narrator says, " + line + ","); };

    for (const auto& [type, tray] : TrayItemData::TRAYS_DEFINITION_KEYS)
    {
        const TrayItemData::AtlasToTemplateData& paths = TrayItemData::TRAY_ITEM_PATHS.at(type);
        // If the atlas itself can't be loaded, each item of the tray is reported without its
        // picture.
        const auto pictures = Load<PemboSpriteAtlasData>(paths.SpriteAtlasPath());
        for (const std::string& item : ItemsOf(tray))
        {
            need(pictures && pictures->Has(item), item, "its picture in the tray");
            need(bool(PackDefinition::Instance()->GetPackForItem(AssetNameToEnum(item))), item, "its pack");
            // Trains are checked by their skin and two voice lines, and skip the check of a
            // template of their own name that other items get below.
            if (type == eGridObjectType::TRAIN)
            {
                need(bool(Load<Material>("Materials/Trains/" + item)), item, "its skin");
                needVoice(item, VOController::GetSkinVoName(AssetNameToEnum(item)));
                needVoice(item, VOController::GetEngineVOName(AssetNameToEnum(item)));
                continue;
            }
            needVoice(item, VOController::GetGridObjectVOName(item));
            const auto object = Load<GridObject>(paths.TemplateFolderPath() + item);
            need(bool(object), item, "its template");
            // The gap is noted already; what follows needs the object.
            if (!object)
                continue;
            EXPECT_EQ(object->Owner()->Name(), item) << "layouts keep this name";
            EXPECT_EQ(object->GridObjectType(), type) << item;
            FindGaps(*object->Owner(), item, gaps);
        }
    }
    EXPECT_THAT(gaps, testing::IsEmpty());
}

TEST_F(ToyBoxTest, SoundsThatAnybodyNamesAreThere)
{
    const std::filesystem::path resources = ResourceFolders().front();
    // Sorted, which the search by beginnings below depends on.
    std::set<std::string> sounds;
    for (const auto& file : std::filesystem::directory_iterator(resources / "Audio/SFX"))
        sounds.insert(file.path().stem());
    const auto isThere = [&](const std::string& name)
    {
        // The first sound that is not less than the name. If any sound begins with the name, this
        // one does, so a single look is enough.
        const auto first = sounds.lower_bound(name);
        if (first == sounds.end() || !first->starts_with(name))
            return false;
        // Some are named by how they begin: loops, which have three parts, and those of which one is drawn.
        const bool isLoop = sounds.contains(name + "_START") || sounds.contains(name + "_LOOP");
        // Besides an exact match there are two ways to pass. A name with a _START or _LOOP file
        // needs _START, _LOOP and _END together. Any other needs to end in an underscore, so that
        // a name merely cut short doesn't pass because a longer one exists.
        return *first == name ||
               (isLoop ? sounds.contains(name + "_START") && sounds.contains(name + "_LOOP") && sounds.contains(name + "_END")
                       : name.ends_with('_'));
    };
    std::set<std::string> missing;
    int count = 0;
    for (const std::filesystem::path& root : {resources.parent_path() / "src", resources / "Prefabs", resources / "Scenes"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(root))
        {
            // Folders give an empty text, in which the search below finds nothing.
            const std::string text = file.is_regular_file() ? ReadText(file.path()) : "";
            // Looks for the opening quote too, so only names at the start of a string are found.
            // The count goes up once for each of them, repeated ones included.
            for (std::size_t at = 0; (at = text.find("\"QVBX_", at)) != std::string::npos; ++count)
            {
                // Steps past the opening quote, takes what lies before the closing one, and goes
                // on searching from there.
                const std::size_t end = text.find('"', ++at);
                if (const std::string name = text.substr(at, end - at); !isThere(name))
                    missing.insert(name + ", named in " + file.path().string());
                at = end;
            }
        }
    // Without a lower limit the test would also pass if the search found no names at all.
    EXPECT_GT(count, 150);
    EXPECT_THAT(missing, testing::IsEmpty());
}

// Cars are 1.15 times as large as their models, and the lowest roof hangs 0.93 above the rails.
TEST_F(ToyBoxTest, NoHatReachesIntoTheRoofs)
{
    for (const auto& file : std::filesystem::directory_iterator(ResourceFolders().front() / "Models/Trains/Tops"))
    {
        const std::string name = file.path().stem();
        EXPECT_LE(Load<Mesh>("Models/Trains/Tops/" + name)->LocalBounds().m_Max.y, 0.835f) << name;
    }
}

TEST_F(ToyBoxTest, ModelsHaveNoHolesAndAreNotInsideOut)
{
    const std::filesystem::path resources = ResourceFolders().front();
    for (const char* const folder : {"AerialObjects", "Pieces", "Stunts", "Toys", "Trains"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(resources / "Models" / folder))
            if (file.is_regular_file())
            {
                // Resources are named from the resource folder on and without an ending, for
                // example "Models/Toys/Name".
                const std::string name = file.path().lexically_relative(resources).replace_extension().string();
                const Ref<Mesh> model = Load<Mesh>(name);
                EXPECT_EQ(CountHoles(*model), 0) << name;
                // A flat part has no volume, and rounding may push it slightly below zero; hence
                // the small tolerance.
                for (const sModelPart& part : PartsOf(*model))
                    EXPECT_GT(part.m_Volume, -1e-6f) << name;
            }
}

// Begins with the parts near the ground and spreads from part to part by touch. Whatever is left
// over at the end is held by nothing.
TEST_F(ToyBoxTest, NothingHangsInTheAir)
{
    for (const char* const tray : {"STUNT_TRAY", "TOYS"})
        for (const std::string& item : ItemsOf(tray))
        {
            // This one is meant to float, as its name tells.
            if (item == "FloatingIslands")
                continue;
            std::vector<sModelPart> loose;
            for (const char* const folder : {"Pieces", "Stunts", "Toys"})
                if (const std::string name = "Models/" + std::string(folder) + "/" + item; HasResource(name))
                    loose = PartsOf(*Load<Mesh>(name));
            // Moves the parts for which the condition holds out of the loose ones and returns
            // them.
            const auto take = [&loose](auto isHeld)
            {
                // The parts that stay are moved to the front, and the range returned is the tail
                // with those that are held. It points into the vector, so they are copied before
                // the tail is erased.
                const auto held = std::ranges::partition(loose, std::not_fn(isHeld));
                const std::vector<sModelPart> taken(held.begin(), held.end());
                loose.erase(held.begin(), held.end());
                return taken;
            };
            // From the ground up.
            std::vector<sModelPart> held = take([](const sModelPart& part) { return part.m_Bounds.m_Min.y < 0.1f; });
            // Only the parts found in the last round need to be asked: whatever touches an earlier
            // one was taken in the round after it. Each round either takes something away or ends
            // the loop, so it comes to an end.
            while (!held.empty())
                held = take([&](const sModelPart& part)
                            { return std::ranges::any_of(held, [&](const sModelPart& other) { return part.Touches(other); }); });
            // The text behind the check is put together only when it fails, and then there is a
            // first loose part to name.
            EXPECT_TRUE(loose.empty()) << item << ": " << loose.size() << " parts, one at " << loose.front().m_Bounds.Centre().y;
        }
}

// Sends rays along x from one side at heights from 0.1 to about 0.2, in steps of 0.005. Each must
// hit the model, or there is a gap to look through.
TEST_F(ToyBoxTest, NobodySeesThroughACarBelowItsFloor)
{
    const Ref<SceneObject> place = m_World->Create("place");
    for (const char* const name : {"Models/Trains/Chassis", "Models/Trains/Wagon"})
        for (float height = 0.1f; height < 0.2f; height += 0.005f)
            EXPECT_TRUE(MeshCollider::MeetMesh({{-1, height, 0}, {1, 0, 0}}, *Load<Mesh>(name), *place)) << name << " at " << height;
}

// The way back from the test of the trays: each template in these folders must be named by some
// tray, or a child could never pick it.
TEST_F(ToyBoxTest, WhatStandsReadyLiesInATray)
{
    // These come by themselves.
    std::set<std::string> known{"Bumper"};
    for (const auto& [type, tray] : TrayItemData::TRAYS_DEFINITION_KEYS)
        for (const std::string& item : ItemsOf(tray))
            known.insert(item);
    for (const char* const folder : {"Tracks", "Stunts", "Toys", "Terrain"})
        for (const auto& file : std::filesystem::directory_iterator(ResourceFolders().front() / "Prefabs/GridObjects" / folder))
            EXPECT_TRUE(known.contains(file.path().stem().string())) << file.path();
}
}
