/*
 * Starts GoogleTest and adds the tests' resource folder behind the registered ones before running
 * the tests.
 */
#include "engine/resources/ResourceFolders.h"

#include <gtest/gtest.h>

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    auto& folders = engine::ResourceFolders();
    folders.push_back(folders.front().parent_path() / "tests/resources");
    return RUN_ALL_TESTS();
}
