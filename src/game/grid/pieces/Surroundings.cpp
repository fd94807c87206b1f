#include "game/grid/pieces/Surroundings.h"

#include "app/flow/FlowManager.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/painter/GridPainter.h"
#include "game/catalogue/GameConstants.h"
#include "game/scene/tutorial/BuilderModeFtuxController.h"

namespace game
{
bool IsTutorialStepActive()
{
    const Ref<BuilderModeFtuxController> tutorial = ToolProvider::GetBuilderModeFtuxController();
    return tutorial && tutorial->FtuxActivated();
}

bool IsPainterActive()
{
    const Ref<GridPainter> painter = ToolProvider::GetGridPainter();
    return painter && painter->IsPainterActive();
}

bool IsInGameScene()
{
    const Ref<View> view = FlowManager::IsInstanceNull() ? Ref<View>() : FlowManager::Instance()->CurrentView();
    return view && view->Key() == GameConstants::GAME_SCENE_KEY;
}

std::string WithoutCloneSuffix(std::string name)
{
    constexpr std::string_view SUFFIX = "(Clone)";
    for (std::size_t at; (at = name.find(SUFFIX)) != std::string::npos;)
        name.erase(at, SUFFIX.size());
    return name;
}
}
