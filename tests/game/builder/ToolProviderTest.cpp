/*
 * Exercises the lookups that ToolProvider keeps for everyone: boards by id, the current board, and
 * the listener that is enabled. The board initialized last becomes the current one, until another
 * is chosen or it is destroyed. For listeners, the chosen type counts whether the listener
 * registers before or after the choice.
 */
#include "game/builder/ToolProvider.h"

#include "audio/AudioListenerHandler.h"
#include "engine/audio/AudioListener.h"
#include "game/builder/BuilderMode.h"
#include "tests/support/GameTest.h"

namespace game
{
using ToolProviderTest = GameTest;

TEST_F(ToolProviderTest, LayoutsAreFoundByTheirIdsAsLongAsTheyAreThere)
{
    const Ref<BuilderMode> first = BuilderMode::GetEmptyBuilderMode(), second = BuilderMode::GetEmptyBuilderMode();
    first->Initialize("1", true, false);
    second->Initialize("2", true, false);
    EXPECT_EQ(ToolProvider::GetCurrentBuilderMode(), second);
    ToolProvider::SetCurrentBuilderMode("1");
    EXPECT_EQ(ToolProvider::GetCurrentBuilderMode(), first);
    DestroyNow(first->Owner());
    EXPECT_FALSE(ToolProvider::GetCurrentBuilderMode());
    EXPECT_FALSE(ToolProvider::GetBuilderMode("1"));

    // A layout that is opened again takes the place of the one before.
    const Ref<BuilderMode> again = BuilderMode::GetEmptyBuilderMode();
    again->Initialize("2", true, false);
    EXPECT_EQ(ToolProvider::GetBuilderMode("2"), again);
    // Destroying the board that was replaced must leave the entry alone, since "2" now stands for
    // its successor.
    DestroyNow(second->Owner());
    EXPECT_EQ(ToolProvider::GetBuilderMode("2"), again);

    // Clearing destroys the boards as well as forgetting them: the Ref turns false with its
    // object, looked at after one frame.
    ToolProvider::ClearAllBuilderMode();
    Run(1);
    EXPECT_FALSE(again);
}

TEST_F(ToolProviderTest, OnlyOneCameraHears)
{
    const auto board = Make<AudioListener>("Board"), controls = Make<AudioListener>("Controls");
    ToolProvider::SetAudioListener(eAudioListenerType::BUILDER_CAMERA);
    ToolProvider::RegisterAudioListener(eAudioListenerType::GUI_CAMERA, controls);
    // One that comes later hears from then on.
    ToolProvider::RegisterAudioListener(eAudioListenerType::BUILDER_CAMERA, board);
    EXPECT_TRUE(board->IsEnabled());
    EXPECT_FALSE(controls->IsEnabled());
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);
    EXPECT_FALSE(board->IsEnabled());
    EXPECT_TRUE(controls->IsEnabled());
}
}
