#include "core/Application.h"
#include "core/EditorOnly.h"
#include "core/PlatformDirectoryResolver.h"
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
    EXPECT_EQ(PlatformDirectoryResolver::GetPlatformName(RuntimePlatform::LINUX_PLAYER), "LINUX_PLAYER");
}

TEST_F(PlatformTest, WhatIsForTheEditorLeavesTheGame)
{
    const Ref<SceneObject> parent = m_World->Create("Parent"), ruler = m_World->Create("Ruler", parent);
    m_World->Create("Mark", ruler);
    ruler->AddComponent<EditorOnly>();
    EXPECT_FALSE(ruler);
    EXPECT_EQ(parent->ChildCount(), 0u);
    Run(2);
}
}
