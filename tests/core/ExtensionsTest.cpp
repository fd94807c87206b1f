/*
 * Covers the helpers for names, texts, time spans, vectors, calls by name and the scene tree. The
 * text and number cases compare literal inputs with literal results, while the later ones build
 * small trees of objects in the fixture's world. Unreadable vectors are logged and become zeros,
 * whereas unreadable enumeration names give an empty optional.
 */
#include "core/extensions/EnumExtensions.h"
#include "core/extensions/MethodInvoker.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "core/extensions/StringExtensions.h"
#include "core/extensions/TimeSpanExtensions.h"
#include "core/extensions/VectorExtensions.h"
#include "engine/render/MeshRenderer.h"
#include "tests/support/GameTest.h"

namespace game
{
class ExtensionsTest : public GameTest
{
};

TEST_F(ExtensionsTest, AssetsAreNamedAfterEnumerations)
{
    for (const auto& [member, asset] : {std::pair{"TRAIN_SKIN", "TrainSkin"}, {"A__B", "AB"}, {"", ""}})
        EXPECT_EQ(EnumToAssetName(member), asset);
    // An underscore goes before each later capital and before the first digit of a run. One
    // already there is kept, hence the double one in the last pair, so the two directions undo
    // each other only for names in the expected form.
    for (const auto& [asset, member] : {std::pair{"TrainSkin", "TRAIN_SKIN"},
                                        {"Level2", "LEVEL_2"},
                                        {"Level22", "LEVEL_22"},
                                        {"ABC", "A_B_C"},
                                        {"TRAIN_SKIN", "T_R_A_I_N__S_K_I_N"}})
        EXPECT_EQ(AssetNameToEnum(asset), member);
}

enum class eGauge
{
    NONE,
    NARROW,
    WIDE,
    // With NARROW as 1 and WIDE as 2, each member has its own bit, so WIDE and DOUBLE together
    // give 6, a value without a name.
    DOUBLE = 4,
};

TEST_F(ExtensionsTest, Texts)
{
    EXPECT_EQ(ToTitleCaseInvariant("hELLO wORLD"), "Hello World");
    // A given separator replaces the space, so "picard" does not begin a word.
    EXPECT_EQ(ToTitleCaseInvariant("jean-luc picard", '-'), "Jean-Luc picard");
    EXPECT_EQ(ToTitleCaseInvariant("école élan"), "École Élan");

    EXPECT_EQ(TryParse<eGauge>("WIDE"), eGauge::WIDE);
    EXPECT_EQ(TryParse<eGauge>("wide"), std::nullopt);
    EXPECT_EQ(TryParse<eGauge>("wide", true), eGauge::WIDE);
    EXPECT_EQ(TryParse<eGauge>("2"), eGauge::WIDE);
    EXPECT_EQ(TryParse<eGauge>("WIDE, DOUBLE"), eGauge(6));
    for (const char* text : {"", "WIDER", "WIDE,"})
        EXPECT_EQ(TryParse<eGauge>(text), std::nullopt) << text;

    EXPECT_TRUE(EndsWithAnyOf("Bridge.png", {".jpg", ".PNG"}, eComparison::ORDINAL_IGNORE_CASE));
    EXPECT_FALSE(StartsWithAnyOf("Bridge", {}));
    // The empty text is contained in any text, while an empty list of candidates matches nothing.
    EXPECT_TRUE(ContainsAnyOf("Bridge", {"x", ""}));
}

TEST_F(ExtensionsTest, WholeMonthsAndYears)
{
    using std::chrono::days;
    EXPECT_EQ(GetTotalMonths(days(30)), 0);
    EXPECT_EQ(GetTotalMonths(days(31)), 1);
    // 365 days fall just short of twelve months and of a year; one more day completes both.
    EXPECT_EQ(GetTotalMonths(days(365)), 11);
    EXPECT_EQ(GetTotalMonths(days(366)), 12);
    EXPECT_EQ(GetTotalYears(days(365)), 0);
    EXPECT_EQ(GetTotalYears(days(366)), 1);
}

TEST_F(ExtensionsTest, VectorsAsTexts)
{
    EXPECT_EQ(ToInvariantString(Vector3{1, 2.5f, -3}), "(1, 2.5, -3)");
    EXPECT_EQ(ToInvariantString(Vector2{0.1f, 0}), "(0.1, 0)");
    EXPECT_EQ(ParseVector3("(1, 2.5, -3e1)"), (Vector3{1, 2.5f, -30}));
    // Brackets may be missing and a fourth number is ignored, whereas a pair must have exactly
    // two.
    EXPECT_EQ(ParseVector3("1,2,3,4"), (Vector3{1, 2, 3}));
    EXPECT_EQ(ParseWholePair("(4, -5)"), (std::array{4, -5}));
    EXPECT_EQ(TakeLogged().size(), 0u);
    EXPECT_EQ(ParseVector3("(1, 2)"), Vector3());
    EXPECT_EQ(ParseVector3("(1, 2, x)"), Vector3());
    EXPECT_EQ(ParseWholePair("4"), (std::array{0, 0}));
    EXPECT_EQ(ParseWholePair("(4, 5, 6)"), (std::array{0, 0}));
    EXPECT_EQ(TakeLogged().size(), 4u);

    // Up to a right angle counts as the same direction, and so does a zero vector. The pair below
    // has the product 1 * -0.01 + 0 * 5 = -0.01, which is just beyond.
    EXPECT_TRUE(IsSameDirection(Vector3{1, 0, 0}, Vector3{0, 5, 0}));
    EXPECT_TRUE(IsSameDirection(Vector3(), Vector3{0, 5, 0}));
    EXPECT_FALSE(IsSameDirection(Vector2{1, 0}, Vector2{-0.01f, 5}));
    EXPECT_TRUE(IsValid(Quaternion()));
    EXPECT_FALSE(IsValid(Quaternion{0, 0, 0, 0}));
    EXPECT_FALSE(IsValid(Quaternion{0, NAN, 0, 1}));
}

// What a tool can call by name.
class Instrument : public Component
{
    ENGINE_CLASS(Instrument, Component)

public:
    void PlayDrum() { m_Heard += "drum "; }
    void PlayFlute() { m_Heard += "flute "; }
    void PlayTune(const std::string& name) { m_Heard += name + " "; }
    void Rest() { m_Heard += "nothing "; }

    std::string m_Heard;
};
ENGINE_FIELDS(Instrument, &Instrument::PlayDrum, &Instrument::PlayFlute, &Instrument::PlayTune, &Instrument::Rest)

TEST_F(ExtensionsTest, FunctionsAreCalledByAPartOfTheirNames)
{
    const auto instrument = m_World->Create("Music")->AddComponent<Instrument>();
    // Calls each matching function that fits the arguments given: PlayTune needs a text and is
    // passed over here, then is reached by the next call. Case counts, so "play" finds nothing.
    MethodInvoker::CallMethodWithNameContaining(*instrument, "Play");
    MethodInvoker::CallMethodWithNameContaining(*instrument, "Tune", std::string("waltz"));
    MethodInvoker::CallMethodWithNameContaining(*instrument, "play");
    EXPECT_EQ(instrument->m_Heard, "drum flute waltz ");
}

TEST_F(ExtensionsTest, ObjectsAreFoundInTheTree)
{
    const auto root = m_World->Create("Train");
    const auto car = m_World->Create("Car", root), wheel = m_World->Create("Car wheel", car), other = m_World->Create("car 2", root);
    std::vector<Ref<SceneObject>> found;
    FindChildrenByName(root, found, "Car");
    EXPECT_EQ(found, (std::vector{car, wheel}));
    // Matches are appended, so the two found before stay in the list.
    FindChildrenByName(root, found, "CAR 2", true);
    EXPECT_EQ(found, (std::vector{car, wheel, other}));

    const auto top = root->AddComponent<MeshRenderer>(), near = car->AddComponent<MeshRenderer>();
    wheel->AddComponent<MeshRenderer>();
    // The search starts above the object, so the wheel's own renderer is not the answer.
    EXPECT_EQ(GetComponentInParent<Renderer>(wheel), near);
    near->SetEnabled(false);
    EXPECT_EQ(GetComponentInParent<Renderer>(wheel), top);
    top->SetEnabled(false);
    // Enabled renderers are preferred; with none left, the topmost disabled one is returned rather
    // than nothing.
    EXPECT_EQ(GetComponentInParent<Renderer>(wheel), top);
    EXPECT_FALSE(GetComponentInParent<Renderer>(root));
}

TEST_F(ExtensionsTest, OnlyTheMaterialsBelowChange)
{
    const auto root = m_World->Create("Train"), below = m_World->Create("Car", root), beside = m_World->Create("Other");
    const Held<Material> shared = Material::Make("Shaders/Diffuse");
    ASSERT_TRUE(shared);
    shared->SetColour({1, 0, 0, 1});
    for (const auto& object : {below, beside})
        object->AddComponent<MeshRenderer>()->SetSharedMaterial(shared);
    // Inactive objects have to be reached as well.
    below->SetActive(false);
    ChangeShaderMainColorAlpha(root, 0.5f);
    EXPECT_EQ(below->Get<Renderer>()->SharedMaterial()->GetColour().a, 0.5f);
    EXPECT_EQ(below->Get<Renderer>()->SharedMaterial()->GetColour().r, 1);
    // Both objects began with the same material, so the change must be made on a copy for this one
    // to keep its alpha.
    EXPECT_EQ(beside->Get<Renderer>()->SharedMaterial()->GetColour().a, 1);
}
}
