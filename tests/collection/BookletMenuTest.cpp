/*
 * Follows a booklet from the opened menu into the builder: it is scrolled to, selected and played,
 * and the id of the builder mode must then contain the booklet's.
 */
#include "collection/booklets/Booklet.h"
#include "game/builder/BuilderView.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "tests/menu/MenuTest.h"

namespace game
{
using BookletMenuTest = MenuTest;

TEST_F(BookletMenuTest, PlayingABookletLeadsIntoItsLayout)
{
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Open();
    Tables()->StartAutoScrollingSequence("COUNTRYSIDE_Blueprint1", false);
    // The selection is read after the scrolling has had these frames to get there.
    Run(115);
    const Ref<Booklet> booklet = Tables()->SelectedBooklet();
    ASSERT_TRUE(booklet);
    booklet->OnPlayButtonFire();
    EXPECT_TRUE(RunUntil([] { return BuilderView::IsOpen(); }));
    EXPECT_NE(ToolProvider::SelectedBuilderModeId().find("COUNTRYSIDE_Blueprint1"), std::string::npos);
}
}
