/*
 * Tests three small helpers that have nothing to do with each other: the folder name of a
 * platform, the removal of objects meant for the editor, and property lists built as XML.
 */
#include "core/files/PlatformDirectoryResolver.h"
#include "core/json/Plists.h"
#include "core/log/EditorOnly.h"
#include "tests/support/GameTest.h"

namespace game
{
class PlatformTest : public GameTest
{
};

TEST_F(PlatformTest, BundlesLieInAFolderForEach)
{
    EXPECT_EQ(PlatformDirectoryResolver::GetPlatformName(), "Android");
    EXPECT_EQ(PlatformDirectoryResolver::GetPlatformName(RuntimePlatform::WINDOWS_EDITOR), "Windows");
    // A platform without a folder name of its own gets the name of its enumerator.
    EXPECT_EQ(PlatformDirectoryResolver::GetPlatformName(RuntimePlatform::LINUX_PLAYER), "LINUX_PLAYER");
}

TEST_F(PlatformTest, WhatIsForTheEditorLeavesTheGame)
{
    const Ref<SceneObject> parent = m_World->Create("Parent"), ruler = m_World->Create("Ruler", parent);
    m_World->Create("Mark", ruler);
    ruler->AddComponent<EditorOnly>();
    // The object goes while the component is being added, before a frame has run.
    EXPECT_FALSE(ruler);
    EXPECT_EQ(parent->ChildCount(), 0u);
    Run(2);
}

TEST_F(PlatformTest, PropertyListsAreXml)
{
    XmlElement document = MakeXml("plist");
    PlistDictionary inner(document), outer(document);
    inner.Add("Scheme", PlistString(document, "pembo"));
    PlistArray list(document);
    list.Add(inner);
    outer.Add("Types", list);
    document.Append(outer);
    EXPECT_EQ(outer.ToString(), "<dict><key>Types</key><array><dict><key>Scheme</key><string>pembo</string></dict></array></dict>");
    // The search goes down into nested dictionaries: "Scheme" is a key of the inner one only. It
    // looks at keys, so the value "pembo" is not found.
    EXPECT_TRUE(PlistDictionary::Wrap(*document.Child("dict")).Contains("Scheme"));
    EXPECT_FALSE(outer.Contains("pembo"));
}
}
