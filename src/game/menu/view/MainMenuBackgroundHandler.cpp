/*
 * Blends the wall light and the UI colour ramps to the textures of one theme whenever the menu's
 * scroller snaps to an item. Initialize has to run first, as UpdateTextures reads the room through
 * the stored view.
 */
#include "game/menu/view/MainMenuBackgroundHandler.h"

#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/effects/ColorRampBlendHandler.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/catalogue/Global.h"
#include "game/menu/view/MainMenuView.h"

namespace game
{
ENGINE_FIELDS(MainMenuBackgroundHandler, m_UIColorRampHandlers)

namespace
{
constexpr const char* DEFAULT_THEME = "COUNTRYSIDE";

// The id of a booklet has that of its pack in it.
std::string ThemeOf(const std::string& itemId)
{
    const Ref<BuilderMode> layout = ToolProvider::GetBuilderMode(itemId);
    // An id without a layout is itself used as the theme, as is that of a blueprint.
    if (!layout || layout->IsBlueprint())
        return itemId;
    // Other layouts take the pack that most of their items come from; where none is named, the
    // default theme stands in.
    const std::string pack = layout->MajorityItemPack();
    return pack.empty() ? DEFAULT_THEME : pack;
}
}

void MainMenuBackgroundHandler::Initialize(Ref<MainMenuView> mainMenuView)
{
    m_MainMenuView = mainMenuView;
    mainMenuView->m_OnScrollerSnapped.AddOnce(this, &MainMenuBackgroundHandler::UpdateTextures);
}

void MainMenuBackgroundHandler::UpdateTextures(std::string itemId)
{
    const std::string theme = ThemeOf(itemId);
    if (const Ref<RoomEnvironmentHandler> room = m_MainMenuView->GetRoomEnvironmentHandler(); room && room->WallLight())
        room->WallLight()->BlendTo(Global::ThemeHelper::GetBackgroundTextureWithId(theme));
    for (const Ref<ColorRampBlendHandler>& control : m_UIColorRampHandlers)
        control->BlendTo(Global::ThemeHelper::GetGridTextureWithId(theme));
}
}
