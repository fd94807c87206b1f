#pragma once

#include "tests/support/GameTest.h"

#include <filesystem>

namespace game
{
// Has a folder of resources that goes with the test. Everything is written before the first resource is loaded.
class ResourceTest : public GameTest
{
protected:
    ResourceTest();
    ~ResourceTest() override;

    void Write(const std::string& file, std::string_view text) const;
    // Loads a template with this text.
    Ref<SceneObject> LoadText(std::string_view text) const;
    // What was logged, without the names of the files.
    std::string TakeComplaints();

    const std::filesystem::path m_Folder;
};
}
