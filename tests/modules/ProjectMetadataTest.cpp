/*
 * Checks how version texts are read and compared, and how the metadata of modules is found by name
 * or gathered from version.xml files in a folder. The last test writes its own files into the data
 * folder, so it doesn't depend on the packaged modules.
 */
#include "modules/ProjectMetadata.h"

#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "modules/ModuleVersion.h"
#include "tests/support/GameTest.h"

namespace game
{
class ProjectMetadataTest : public GameTest
{
};

TEST_F(ProjectMetadataTest, VersionsComeInManyForms)
{
    // A number behind an underscore wins over what stands before it: "2_5" gives 5.0 and
    // "1.4.0-dev_2" gives 2.0, while the word in "1.4.0_beta" is dropped. A single number without
    // an underscore is no version, so "7" gives 0.0.
    const struct
    {
        const char *m_Text, *m_Version;
    } cases[] = {
        {"1.2.3", "1.2.3"},     {"1.2.3-dev", "1.2.3-dev"},
        {"2_5", "5.0"},         {"1.4.0_beta", "1.4.0"},
        {"1.4.0-dev_2", "2.0"}, {"1.2-", "0.0"},
        {"beta", "0.0"},        {"", "0.0"},
        {"7", "0.0"},           {"beta-1.3", "1.3"},
    };
    for (const auto& [text, version] : cases)
        EXPECT_EQ(SerializableVersion::Parse(text).Text(), version) << text;
    EXPECT_FALSE(SerializableVersion().ToVersion());
    // The suffix is lost on the way to a Version, which holds numbers only.
    EXPECT_EQ(SerializableVersion::Parse("1.2.3-dev").ToVersion(), Version(1, 2, 3));
}

TEST_F(ProjectMetadataTest, VersionsAreComparedPartByPart)
{
    // A part that is absent counts as zero.
    EXPECT_EQ(CompareVersion("1.2", "1.2.0"), 0);
    EXPECT_EQ(CompareVersion("1.2", "1.2.1"), -1);
    // Parts are compared as numbers; as text, "10" would come before "9".
    EXPECT_EQ(CompareVersion("1.10", "1.9"), 1);
    // An underscore parts numbers as a dot does, so this is 1, 2, 3 against 1, 2, 4.
    EXPECT_EQ(CompareVersion("1_2.3", "1.2.4"), -1);
    EXPECT_TRUE(ModuleVersion("1.10") > "1.9");
    EXPECT_TRUE("2.0" == ModuleVersion("2"));
    // Parts that are no numbers make the two equal and leave one message.
    EXPECT_EQ(CompareVersion("1.a", "1.b"), 0);
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(ProjectMetadataTest, ModulesAreFoundInAnyLetterCase)
{
    const Ref<ProjectMetadata> metadata = ProjectMetadata::Instance();
    ASSERT_TRUE(metadata);
    ASSERT_TRUE(metadata->GetModuleMetadata("savemanager"));
    EXPECT_EQ(metadata->GetModuleMetadata("savemanager")->m_Name, "SaveManager");
    EXPECT_FALSE(metadata->GetModuleMetadata("Unknown"));
    // An unknown name gives null, but an empty one is an error of the caller and throws.
    EXPECT_THROW(metadata->GetModuleMetadata(""), std::invalid_argument);
}

TEST_F(ProjectMetadataTest, ModulesDescribeThemselves)
{
    const auto folder = DataFolder() / "ExternalModules";
    WriteFile(folder / "Audio/version.xml", R"(<module name="Audio" version="2.1-dev" sdk_version="4.0.1"/>)");
    // Lies two folders deep and names no SDK, so the search has to go down and the SDK version has
    // to stay unset.
    WriteFile(folder / "Deep/Down/version.xml", R"(<module name="Deep" version="1.0"><notes>New</notes></module>)");
    const auto modules = ProjectMetadata::GetModulesMetadata(folder);
    ASSERT_EQ(modules.size(), 2u);
    EXPECT_EQ(modules[0].m_Version.Text(), "2.1-dev");
    EXPECT_EQ(modules[0].m_SdkVersion->Text(), "4.0.1");
    EXPECT_EQ(modules[1].m_Name, "Deep");
    EXPECT_FALSE(modules[1].m_SdkVersion);

    EXPECT_TRUE(ProjectMetadata::GetModulesMetadata(folder / "Nowhere").empty());
    EXPECT_EQ(TakeLogged().size(), 1u);
}
}
