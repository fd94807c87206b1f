#include "app/loading/Loader.h"
#include "audio/VoiceoverResource.h"
#include "core/extensions/EnumExtensions.h"
#include "engine/render/MeshRenderer.h"
#include "engine/resources/ResourceFolders.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/pieces/GridObject.h"
#include "tests/support/GameTest.h"
#include "ui/widgets/sprites/PemboSpriteAtlasData.h"

#include <gmock/gmock.h>

namespace game
{
using Global::TrayItemData;
using Global::Utilities::JsonUtilities;

namespace
{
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
    for (const Ref<MeshRenderer>& renderer : object.GetAllBelow<MeshRenderer>(true))
        if (!renderer->SharedMesh())
            gaps.push_back(item + ": " + renderer->Owner()->Name() + " has no model");
    for (const Ref<Loader>& loader : object.GetAllBelow<Loader>(true))
        for (const sAssetKeyValuePair& part : loader->AssetPathList())
            if (const Ref<SceneObject> loaded = Load<SceneObject>(part.AssetPath))
                FindGaps(*loaded, item, gaps);
            else
                gaps.push_back(item + ": " + part.AssetPath + " is missing");
}
}

class ToyBoxTest : public GameTest
{
};

// Whoever adds a toy to a tray and forgets something is told here what.
TEST_F(ToyBoxTest, WhatTheTraysNameIsThereAndCanBeSeenAndHeard)
{
    std::vector<std::string> gaps;
    const auto need = [&](bool isThere, const std::string& item, const std::string& what)
    {
        if (!isThere)
            gaps.push_back(item + ": " + what + " is missing");
    };
    const auto needVoice = [&](const std::string& item, const std::string& line)
    { need(line.empty() || Load<VoiceoverResource>("Voiceovers/" + line), item, "what the narrator says, " + line + ","); };

    for (const auto& [type, tray] : TrayItemData::TRAYS_DEFINITION_KEYS)
    {
        const TrayItemData::AtlasToTemplateData& paths = TrayItemData::TRAY_ITEM_PATHS.at(type);
        const auto pictures = Load<PemboSpriteAtlasData>(paths.SpriteAtlasPath());
        for (const std::string& item : ItemsOf(tray))
        {
            need(pictures && pictures->Has(item), item, "its picture in the tray");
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
            if (!object)
                continue;
            EXPECT_EQ(object->Owner()->Name(), item) << "layouts keep this name";
            EXPECT_EQ(object->GridObjectType(), type) << item;
            FindGaps(*object->Owner(), item, gaps);
        }
    }
    EXPECT_THAT(gaps, testing::IsEmpty());
}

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
