/*
 * Tries the helpers for lists, maps, callbacks, enumerations and number ranges on small literal
 * values. Each case builds its own data, so none depends on another having run; the list case also
 * takes scene objects from the fixture's world. Most checks aim at the edges: duplicates, empty
 * references, bounds and unknown names.
 */
#include "core/extensions/DelegateExtensions.h"
#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "core/extensions/TypeSafeEnum.h"
#include "core/maths/MinMax.h"
#include "tests/support/GameTest.h"

namespace game
{
class CollectionsTest : public GameTest
{
};

enum class eSparse
{
    FIRST,
    // The gap makes the value differ from the position: a lookup by position would give 1 instead
    // of 5.
    SIXTH = 5,
};

TEST_F(CollectionsTest, ListsTakeEachThingOnce)
{
    const Ref<SceneObject> engine = m_World->Create("Engine"), wagon = m_World->Create("Wagon");
    std::vector<Ref<SceneObject>> train;
    // Four offers leave two entries, since the second engine is a duplicate and the last reference
    // is empty.
    for (const auto& part : {engine, wagon, engine, Ref<SceneObject>()})
        AddIfNewAndValid(train, part);
    EXPECT_EQ(train, (std::vector{engine, wagon}));
    RemoveIfExists(train, engine);
    RemoveIfExists(train, engine);
    EXPECT_EQ(train, std::vector{wagon});

    std::vector<std::string> names;
    AddIfNewAndValid(names, "");
    EXPECT_EQ(names.size(), 1u) << "an empty text is one";

    const std::vector<int> numbers{1, 2, 3, 4};
    EXPECT_TRUE(ContainsWithin(numbers, 3, 1, 2));
    EXPECT_FALSE(ContainsWithin(numbers, 4, 1, 2));
    // Equal bounds find nothing, although numbers[1] is 2. An upper bound of 4, past the last
    // index 3, finds nothing either.
    EXPECT_FALSE(ContainsWithin(numbers, 2, 1, 1));
    EXPECT_FALSE(ContainsWithin(numbers, 2, 0, 4));

    std::vector<int> shuffled = numbers;
    Random random(7);
    // A fair shuffle leaves four distinct numbers in order once in 24 times, so one try would not
    // prove a change.
    for (int i = 0; i < 10 && shuffled == numbers; ++i)
        Shuffle(shuffled, random);
    EXPECT_NE(shuffled, numbers);
    EXPECT_TRUE(std::ranges::is_permutation(shuffled, numbers));
}

TEST_F(CollectionsTest, MapsAreJoined)
{
    std::map<std::string, int> map{{"b", 2}};
    const std::map<std::string, int> more{{"a", 1}, {"b", 3}, {"c", 4}};
    // Keys are added in order until one exists: "a" is in, "b" throws and keeps its 2, and "c" is
    // never reached.
    EXPECT_THROW(AddRange(map, more), std::invalid_argument);
    EXPECT_EQ(map, (std::map<std::string, int>{{"a", 1}, {"b", 2}}));
    AddRange(map, more, true);
    EXPECT_EQ(map, more);
    EXPECT_EQ(GetValue(map, "c", 9), 4);
    EXPECT_EQ(GetValue(map, "d", 9), 9);
}

TEST_F(CollectionsTest, CallbacksMayBeMissing)
{
    int heard = 0;
    std::function<void(int, bool)> callback;
    // Calling an empty std::function directly would throw std::bad_function_call.
    SafeInvoke(callback, 3, true);
    callback = [&](int number, bool) { heard = number; };
    SafeInvoke(callback, 3, true);
    EXPECT_EQ(heard, 3);
}

TEST_F(CollectionsTest, EnumerationsHaveNames)
{
    EXPECT_EQ(CastedImplicitOperator<eSparse>(NameOf(eSparse::SIXTH)), eSparse::SIXTH);
    EXPECT_THROW(CastedImplicitOperator<eSparse>("sixth"), std::invalid_argument);
    EXPECT_THROW(CastedImplicitOperator<eSparse>(""), std::invalid_argument);
}

TEST_F(CollectionsTest, RangesArePickedFrom)
{
    const MinMaxInt wagons{2, 5};
    std::set<int> picked;
    for (int i = 0; i < 200; ++i)
        picked.insert(wagons.GetRandomValue());
    // The upper bound is left out, so 5 never appears, yet equal bounds still give their value.
    EXPECT_EQ(picked, (std::set{2, 3, 4}));
    EXPECT_EQ((MinMaxInt{3, 3}).GetRandomValue(), 3);
    EXPECT_EQ(wagons.Lerp(0.5f), 3.5f);
    EXPECT_EQ((MinMaxFloat{0, 10}).Lerp(1.5f), 10);
}
}
