#pragma once

#include "core/touch/TouchManager.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/render/Screen.h"
#include "engine/resources/ResourceFolders.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/menu/carousel/BuilderModeTrayController.h"
#include "game/menu/view/MainMenuView.h"
#include "game/scene/BuilderView.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/lists/ScrollData.h"
#include "window/Sight.h"

namespace game
{
// A child that has been through the tutorial, and whatever it has built since.
class MenuTest : public GameTest
{
protected:
    MenuTest()
    {
        // As the app's start does.
        TouchManager::PrewarmInstance();
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        SaveManager::Instance()->Save(GameConstants::ANDROID_QUALITY_KEY, 1);
    }

    static void Write(const std::string& id, std::string_view layout) { WriteFile(DataFolder() / (id + ".json"), layout); }
    // Keeps layouts by their ids: those of a capital letter are full, the others empty.
    static void Keep(const std::vector<std::string>& ids)
    {
        const std::string full = ReadText(ResourceFolders().front() / "Configs/ShowcaseMaps/IphoneMode/Showcase1.json");
        for (const std::string& id : ids)
            Write(id, id.front() >= 'A' && id.front() <= 'Z' ? full : R"({"GridWidth": 8, "GridDepth": 5})");
        GridLoader::SaveBuilderModeIds(ids);
    }

    void Open()
    {
        FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
        EXPECT_TRUE(RunUntil([] { return Menu() && Menu()->State() == View::eStateId::OPENED; }, 400));
        Settle();
    }
    // The tables come to rest, and the keys appear.
    void Settle()
    {
        Run(3);
        EXPECT_TRUE(RunUntil([] { return !Tables()->IsScrolling(); }));
        Run(20);
    }
    static Ref<MainMenuView> Menu() { return Cast<MainMenuView>(FlowManager::Instance()->CurrentView()); }
    static Ref<BuilderModeTrayController> Tables() { return Menu() ? Menu()->GetBuilderModeTrayController() : nullptr; }
    // There, and the child may touch something.
    static bool IsInGame() { return BuilderView::IsOpen() && ToolProvider::GetGameUIController() && TouchManager::IsHandlingTouches(); }
    static bool IsInMenu() { return Menu() && !FlowManager::Instance()->IsBusy() && TouchManager::IsHandlingTouches(); }
    // The tables before the booklets.
    static std::vector<std::string> Layouts()
    {
        std::vector<std::string> ids;
        for (const Ref<ScrollDataItem>& entry : Tables()->GetScrollData()->ComponentList())
            if (Cast<BuilderModeTrayDataItem>(entry)->DataItemType() == BuilderModeTrayDataItem::ItemType::BUILDER_MODE)
                ids.push_back(entry->ItemId());
        return ids;
    }
};
}
