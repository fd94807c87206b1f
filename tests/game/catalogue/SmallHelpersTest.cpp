/*
 * Checks four small helpers that have nothing to do with one another: a dictionary that is written
 * as JSON, the scaling of debug buttons to the screen, a component that removes its own object,
 * and the text that tells where an object is.
 */
#include "core/extensions/SceneObjectExtensions.h"
#include "game/catalogue/DebugHelper.h"
#include "game/catalogue/SelfDestroyOnAwake.h"
#include "game/catalogue/SerializableDictionary.h"
#include "tests/support/GameTest.h"

namespace game
{
class SmallHelpersTest : public GameTest
{
};

TEST_F(SmallHelpersTest, ADictionaryWithAnyKeysIsReadAsItWasWritten)
{
    using Prices = SerializableDictionary<int, std::string>;
    Prices prices;
    prices[7] = "a penny";
    prices[3] = "nothing";
    // The keys come out in ascending order, 3 before 7, though 7 was put in first. Each value
    // stands at the same place as its key.
    const std::string text = ToJson(prices, 0);
    EXPECT_EQ(text, R"({"keys":[3,7],"values":["nothing","a penny"]})");
    EXPECT_EQ(FromJson<Prices>(text), prices);
    // Lists of unequal length and a key given twice are refused with an error, and no entry is
    // dropped in silence.
    for (const char* const damaged : {R"({ "keys": [1, 2], "values": ["one"] })", R"({ "keys": [1, 1], "values": ["one", "two"] })"})
        EXPECT_THROW(FromJson<Prices>(damaged), JsonError) << damaged;
}

TEST_F(SmallHelpersTest, KeysForDevelopersFitTheScreen)
{
    // Tests run on a screen of 1280 x 720.
    const Rect key = DebugHelper::GetScaledGUIRect(512, 384, 102.4f, 76.8f);
    EXPECT_EQ(key.Min(), Vector2(640, 360));
    EXPECT_EQ(key.Size(), Vector2(128, 72));
    EXPECT_EQ(DebugHelper::DebugButtonStyle(), 15);
}

TEST_F(SmallHelpersTest, WhatOnlyMarksAPlaceGoesAtOnce)
{
    // The object is held and not the component; the reference reads as false once its object is
    // destroyed.
    const Ref<SceneObject> marker = Make<SelfDestroyOnAwake>("Marker")->Owner();
    Run(1);
    EXPECT_FALSE(marker);
}

TEST_F(SmallHelpersTest, AnObjectTellsWhereItIs)
{
    const Ref<SceneObject> table = m_World->Create("Table"), cup = m_World->Create("Cup", table);
    table->SetLocalScale({2, 2, 2});
    table->SetPosition({1, 0, 0});
    cup->SetLocalPosition({0, 0.5f, 0});
    // The parent's scale and position both count: 0.5 * 2 = 1 up, and 1 aside from the table. The
    // local text below leaves the parent out.
    EXPECT_EQ(ToFormattedString(*cup), "Position: 1, 1, 0; Rotation: 0, 0, 0; Scale: 2, 2, 2");
    EXPECT_EQ(ToFormattedString(*cup, true), "Local Position: 0, 0.5, 0; Local Rotation: 0, 0, 0; Local Scale: 1, 1, 1");
}
}
