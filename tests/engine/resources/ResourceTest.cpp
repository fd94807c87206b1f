/*
 * Gives a test its own folder of resources, registered while the fixture lives and deleted with
 * it. The process id in the name keeps parallel runs apart.
 */
#include "tests/engine/resources/ResourceTest.h"

#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"

#include <unistd.h>

namespace game
{
// Other tests may run at the same time.
ResourceTest::ResourceTest() : m_Folder(testing::TempDir() + "resources" + std::to_string(getpid()))
{
    std::filesystem::create_directories(m_Folder);
    ResourceFolders().push_back(m_Folder);
}

ResourceTest::~ResourceTest()
{
    // Removes the last folder in the list, so whoever adds another during a test must take it out
    // before this runs.
    ResourceFolders().pop_back();
    std::filesystem::remove_all(m_Folder);
}

void ResourceTest::Write(const std::string& file, std::string_view text) const { WriteFile(m_Folder / file, text); }

Ref<SceneObject> ResourceTest::LoadText(std::string_view text) const
{
    Write("Text.template", text);
    return Load<SceneObject>("Text");
}

std::string ResourceTest::TakeComplaints()
{
    std::string all;
    for (std::string text : TakeLogged())
    {
        // The extra character is the slash after the folder, so "<folder>/A.template" becomes
        // "A.template". The search repeats because one message may name several files.
        for (auto found = text.find(m_Folder.string()); found != text.npos; found = text.find(m_Folder.string()))
            text.erase(found, m_Folder.string().size() + 1);
        all += text + "\n";
    }
    return all;
}
}
