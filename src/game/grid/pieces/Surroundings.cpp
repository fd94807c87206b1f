/*
 * Answers from PlayState and the uppermost view of FlowManager, read afresh at each call, so
 * nothing has to be kept up to date here.
 */
#include "game/grid/pieces/Surroundings.h"

#include "game/catalogue/GameConstants.h"
#include "game/catalogue/PlayState.h"
#include "ui/flow/FlowManager.h"

namespace game
{
bool IsPlaying() { return PlayState::Now().m_Mode != eGameMode::INTRO_MODE; }
bool IsTutorialStepActive() { return PlayState::Now().m_TutorialStep != eBuilderModeFTUXType::NONE; }
bool IsPainterActive() { return PlayState::Now().m_IsPainting; }

namespace
{
// None while another screen is the uppermost one.
Ref<View> GameScene()
{
    // The instance is asked for only once it is known to exist.
    const Ref<View> view = FlowManager::IsInstanceNull() ? Ref<View>() : FlowManager::Instance()->CurrentView();
    return view && view->Key() == GameConstants::GAME_SCENE_KEY ? view : nullptr;
}
}

bool IsInGameScene() { return bool(GameScene()); }

bool IsGameSceneOpen()
{
    const Ref<View> view = GameScene();
    return view && view->State() != View::eStateId::LOADED;
}

std::string WithoutCloneSuffix(std::string name)
{
    constexpr std::string_view SUFFIX = "(Clone)";
    // The search begins anew after each cut, so repeated marks go too: "Tree(Clone)(Clone)"
    // becomes "Tree".
    for (std::size_t at; (at = name.find(SUFFIX)) != std::string::npos;)
        name.erase(at, SUFFIX.size());
    return name;
}
}
