/*
 * Brings a test into the collection screen with a small flow of views, a finished tutorial and
 * loaded items. Open starts the flow at a given view and goes on to the collection. OpenWith puts
 * a chosen prize into the manager first, since it has to be there when the collection opens. The
 * helpers then find the bag that is shown, tap it open, or gather the items of the shelves.
 */
#pragma once

#include "engine/render/Screen.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/collection/Collection.h"
#include "game/collection/rewards/Bag.h"
#include "game/collection/rewards/Payoff.h"
#include "game/collection/shelves/Shelf.h"
#include "game/collection/shelves/ShelfItems.h"
#include "game/collection/shelves/ShelfScrollItemController.h"
#include "game/collection/shelves/ShelfScrollerDataItem.h"
#include "game/collection/showcases/ShowcaseManager.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/lists/ScrollData.h"

namespace game
{
// Opens the collection as the game does, for a visit or with a prize in the bag.
class CollectionTest : public GameTest
{
protected:
    CollectionTest()
    {
        // Three views share the name Elsewhere, because these tests only need to arrive there.
        // They are told apart by their keys, which ShownView gives. The two popups lie above the
        // view that opened them.
        ReplaceResource("XML/Flow.xml", R"(<flow>
            <action key="CLOSE"/>
            <action key="GO_TO_MAIN_MENU" view="MAIN_MENU"/>
            <action key="GO_TO_GAME_SCENE" view="GAME_SCENE"/>
            <action key="GO_TO_COLLECTION" view="COLLECTION"/>
            <action key="GO_TO_BOOKLET_PAYOFF" view="BOOKLET_PAYOFF" popup="true"/>
            <action key="GO_TO_CARD" view="CARD" popup="true"/>
            <view key="MAIN_MENU" name="Elsewhere"/>
            <view key="GAME_SCENE" name="Elsewhere"/>
            <view key="COLLECTION" name="Collection" defaultAction="GO_TO_MAIN_MENU"/>
            <view key="BOOKLET_PAYOFF" name="BookletPayoff" defaultAction="CLOSE"/>
            <view key="CARD" name="Elsewhere"/>
        </flow>)");
        // Saved before the items are loaded, since loading gives the tutorial's prize to those who
        // have finished it.
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        WinnableObjectManager::Instance()->LoadWinnableItems();
    }

    Ref<Collection> Open(const std::string& from = GameConstants::MAIN_MENU_SCENE_KEY)
    {
        FlowManager::Instance()->Launch("XML/Flow", from);
        // The first view has to be there before the next action is triggered, so that the
        // collection is really entered from it.
        EXPECT_TRUE(RunUntil([&] { return ShownView() == from; }));
        FlowManager::Instance()->TriggerAction(GameConstants::GO_TO_COLLECTION);
        EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::COLLECTION_SCENE_KEY; }));
        return Cast<Collection>(FlowManager::Instance()->CurrentView());
    }
    // By its asset name.
    Ref<Collection> OpenWith(const std::string& prize)
    {
        WinnableObjectManager::Instance()->SetWinnableItem(prize);
        // FindNextWinnableObject would set the type along with the item. Here it has to be worked
        // out: trains are skins, and everything else counts as a toy.
        WinnableObjectManager::Instance()->SetRewardType(
            GenericFunctions::GetItemType(prize) == eGridObjectType::TRAIN ? eRewardType::TRAIN_SKIN : eRewardType::TOY_TRACK);
        return Open(GameConstants::GAME_SCENE_KEY);
    }

    static Ref<Payoff> ActivePayoff(const Ref<Collection>& collection)
    {
        for (const Ref<Payoff>& payoff : collection->Owner()->GetAllBelow<Payoff>())
            if (payoff->GetBag()->Owner()->IsActive())
                return payoff;
        // An empty result means that no bag is shown. Tests also use it to notice that the bag has
        // gone.
        return {};
    }
    // Taps until it bursts.
    void OpenBag(const Ref<Payoff>& payoff)
    {
        for (int tap = 0; tap < Bag::TOTAL_TAP; ++tap)
        {
            payoff->GetBag()->SimulateTap();
            // Lets the jump end. With too few frames the next tap would be dropped and the bag
            // would stay closed after the last one.
            Run(12);
        }
    }
    static std::vector<Ref<ShelfItem>> AllItems(const Ref<Collection>& collection)
    {
        std::vector<Ref<ShelfItem>> items;
        // Goes through the tray's data shelf by shelf, so the items don't depend on which shelf is
        // selected.
        for (const Ref<ScrollDataItem>& shelf : collection->ShelfTrayController()->GetScrollData()->ComponentList())
            for (const Ref<ShelfItem>& item : Cast<ShelfScrollerDataItem>(shelf)->GetShelf()->ShelfItems())
                items.push_back(item);
        return items;
    }
};
}
