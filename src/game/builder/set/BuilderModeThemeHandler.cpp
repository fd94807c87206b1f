/*
 * Derives a theme id from the board and gives the matching ramps to grid, controls and carpet, and
 * the world to the ambience. Both setters and the board's event end in the same refresh, which
 * works out the theme anew, so surfaces may arrive in any order. Until a board has been given,
 * that refresh does nothing.
 */
#include "game/builder/set/BuilderModeThemeHandler.h"

#include "game/builder/ambience/AmbienceController.h"
#include "game/builder/effects/ColorRampBlendHandler.h"
#include "game/catalogue/tables/ThemeHelper.h"
#include "game/grid/board/Board.h"

namespace game
{
ENGINE_FIELDS(BuilderModeThemeHandler, m_GridColorBlendHandler)

namespace
{
constexpr const char* DEFAULT_THEME = "COUNTRYSIDE";

std::string ThemeOf(const Board& board)
{
    // A board for which no pack comes back gets the default, so the lookups by id never see an
    // empty one.
    const std::string pack = board.IsBlueprint() ? board.ID() : board.MajorityItemPack();
    return pack.empty() ? DEFAULT_THEME : pack;
}
}

void BuilderModeThemeHandler::Initialize(Ref<Board> board)
{
    m_Board = board;
    // It is raised whenever a piece has come or gone.
    board->m_OnStoreDataUpdated.AddOnce(this, &BuilderModeThemeHandler::OnBuilderModeStoreDataUpdated);
}

void BuilderModeThemeHandler::InitializeForGameScene()
{
    // Needs the board of an earlier Initialize, as it is used here without a check.
    Initialize(m_Board);
    if (const Ref<AmbienceController> ambience = m_Board->Part<AmbienceController>())
        ambience->SetWorld(ThemeOf(*m_Board), true);
}

void BuilderModeThemeHandler::ForceRefreshColorThemedAssets(bool isAtOnce)
{
    if (!m_Board)
        return;
    const auto show = [&](const Ref<ColorRampBlendHandler>& surface, const Ref<Texture>& ramp)
    {
        // A surface that has not been handed in yet is passed over; its setter refreshes again.
        if (!surface)
            return;
        if (isAtOnce || m_Board->IsBlueprint())
            surface->ChangeTexture(ramp, true, true);
        else
            surface->BlendTo(ramp);
    };
    const std::string theme = ThemeOf(*m_Board);
    const Ref<Texture> ramp = Global::ThemeHelper::GetGridTextureWithId(theme);
    show(m_GridColorBlendHandler, ramp);
    for (const Ref<ColorRampBlendHandler>& control : m_UIColorBlendHandlers)
        show(control, ramp);
    show(m_CarpetColorRampBlendHandler, Global::ThemeHelper::GetCarpetTextureWithId(theme));
    // The ambience goes by isAtOnce alone, while the ramps also change at once for a blueprint.
    if (const Ref<AmbienceController> ambience = m_Board->Part<AmbienceController>())
        ambience->SetWorld(theme, isAtOnce);
}

void BuilderModeThemeHandler::SetUIColorRampHandlers(std::vector<Ref<ColorRampBlendHandler>> controls)
{
    m_UIColorBlendHandlers = std::move(controls);
    ForceRefreshColorThemedAssets();
}

void BuilderModeThemeHandler::SetCarpetColorRampBlendHandler(Ref<ColorRampBlendHandler> newColorRampBlendHandler)
{
    m_CarpetColorRampBlendHandler = newColorRampBlendHandler;
    ForceRefreshColorThemedAssets();
}
}
