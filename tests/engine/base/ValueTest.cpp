/*
 * Checks what a Value gives back for the type asked for, and when it counts as empty. Types are
 * matched without converting numbers, objects are also found by their base class, and a destroyed
 * object leaves the value empty.
 */
#include "tests/engine/sample/Sound.h"
#include "tests/engine/scene/Witness.h"

namespace game
{
using ValueTest = ProbeTest;

namespace
{
enum class eFruit
{
    APPLE,
};
enum class eTrain
{
    ENGINE,
};
}

TEST_F(ValueTest, AWrongTypeReadsAsNone)
{
    // APPLE and ENGINE are both 0, so only the type can tell them apart.
    const Value fruit = eFruit::APPLE;
    EXPECT_EQ(fruit.Get<eFruit>(), eFruit::APPLE);
    EXPECT_FALSE(fruit.Is<eTrain>() || fruit.Is<int>());
    // An int is not read as a float, so the fallback of 7 comes back.
    EXPECT_EQ(Value(2).Get<float>(7), 7);
    EXPECT_EQ(Value("rail").Get<std::string>(), "rail");
    EXPECT_EQ(Value(std::optional<std::string>("rail")).Get<std::string>(), "rail");
    EXPECT_TRUE(Value().IsEmpty());
    EXPECT_TRUE(Value(std::optional<std::string>()).IsEmpty());
    EXPECT_FALSE(Value("").IsEmpty());
    EXPECT_TRUE(Value(Ref<Witness>()).IsEmpty());
}

TEST_F(ValueTest, ObjectsCountByWhatTheyAreAndAsLongAsTheyLive)
{
    const auto probe = MakeProbe("a");
    const Value value = probe;
    EXPECT_EQ(value.Get<Ref<Component>>(), Ref<Component>(probe));
    EXPECT_FALSE(value.Is<Ref<SceneObject>>());
    DestroyNow(probe);
    EXPECT_FALSE(value.Is<Ref<Witness>>());
    EXPECT_TRUE(value.IsEmpty());

    const Ref<Sound> photo = static_cast<Sound*>(Sound::StaticClass().m_Make());
    {
        // The Held inside the parameters keeps the sound through the frame, while the Ref outside
        // only watches it.
        const Parameters parameters{{"PHOTO", Held<Sound>(photo)}};
        Run(1);
        EXPECT_EQ(parameters.at("PHOTO").Get<Ref<Sound>>(), photo);
    }
    Run(1);
    EXPECT_FALSE(photo);
}
}
