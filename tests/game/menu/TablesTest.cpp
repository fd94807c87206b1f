// What stands on the menu's tables is what the child has built.
#include "game/catalogue/Global.h"
#include "tests/game/builder/PlayingChild.h"
#include "tests/game/menu/MenuTest.h"

namespace game
{
// The parameter names both the folder the maps are read from and the shape of the screen they are
// shown on.
class TablesTest : public MenuTest, public testing::WithParamInterface<const char*>
{
};

// All worlds have been built there, with every kind of piece.
TEST_P(TablesTest, TheyHoldWhatTheirFilesTell)
{
    const std::string maps = std::string("Configs/BlueprintMaps/") + GetParam();
    const std::vector<std::string> all = Global::Blueprints::BlueprintIds();
    // Seven layouts share one round of the menu. With 16 ids the rounds would begin at 0, 7 and
    // 14, and the last would hold only two, because the inner loop also stops at the end of the
    // list.
    for (std::size_t first = 0; first < all.size(); first += 7)
    {
        StartAnew();
        // The string_view makes this a comparison of text. Two plain char pointers would be
        // compared by address.
        Screen::SetShape(GetParam() == std::string_view("IpadMode") ? 4.0f / 3 : 16.0f / 9);
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        std::map<std::string, std::string> told;
        std::vector<std::string> ids;
        for (std::size_t i = first; i < std::min(first + 7, all.size()); ++i)
        {
            const std::string id = std::to_string(100 + i);
            Write(id, ReadText(ResourceFolders().front() / maps / (all[i] + ".json")));
            // Taken from the written file before the menu opens, so that the later look compares
            // the menu's table with something the menu had no part in.
            told[id] = PlayingChild::LookInto(GridLoader::GetCustomFilePath(id));
            ids.push_back(id);
        }
        GridLoader::SaveBuilderModeIds(ids);
        Open();
        for (const std::string& id : ids)
        {
            // The look goes to the selected layout, so the list must be brought to the id first.
            // On failure the message names the first blueprint of the round, which need not be the
            // one that differs.
            Tables()->SnapToItem(id);
            EXPECT_EQ(PlayingChild::Look(Tables()->SelectedBuilderMode()), told[id]) << all[first];
        }
    }
}

// The second one comes from a screen of the other shape.
TEST_P(TablesTest, EachLayoutStandsInTheMiddleOfItsTableAndFitsIt)
{
    Screen::SetShape(GetParam() == std::string_view("IpadMode") ? 4.0f / 3 : 16.0f / 9);
    for (const char* const screen : {"IpadMode", "IphoneMode"})
        Write(screen, ReadText(ResourceFolders().front() / "Configs/ShowcaseMaps" / screen / "Showcase1.json"));
    GridLoader::SaveBuilderModeIds({"IpadMode", "IphoneMode"});
    Open();
    for (int i = 0; i < 2; ++i)
    {
        const auto entry = Cast<BuilderModeTrayDataItem>(Tables()->GetScrollData()->ComponentList()[std::size_t(i)]);
        // A layout knows where a table of its own would be.
        const Ref<SceneObject> place = entry->GetBuilderMode()->Owner()->Child("Middle")->Child("Table"), table = entry->TableTransform();
        EXPECT_NEAR(Vector3::Distance(place->Position(), table->Position()), 0, 0.5f) << entry->ItemId();
        EXPECT_NEAR(place->Scale().x, table->Scale().x, 0.01f) << entry->ItemId();
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, TablesTest, testing::Values("IpadMode", "IphoneMode"));
}
