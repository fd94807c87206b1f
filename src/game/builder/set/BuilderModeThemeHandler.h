#pragma once

#include "engine/Engine.h"

namespace game
{
class Board;
class ColorRampBlendHandler;

// Colours board, carpet and controls like the world from which most pieces of the layout come. A blueprint keeps the colours of its
// own world.
class BuilderModeThemeHandler : public Component
{
    ENGINE_CLASS(BuilderModeThemeHandler, Component)

public:
    void Initialize(Ref<Board> board);
    void InitializeForGameScene();
    // The controls of the game's screen wear the same colours.
    void SetUIColorRampHandlers(std::vector<Ref<ColorRampBlendHandler>> controls);
    // Softly, unless the layout is a new one.
    void ForceRefreshColorThemedAssets(bool isAtOnce = false);
    // That of the table on which the layout stands.
    void SetCarpetColorRampBlendHandler(Ref<ColorRampBlendHandler> newColorRampBlendHandler);

private:
    void OnBuilderModeStoreDataUpdated() { ForceRefreshColorThemedAssets(); }

    Ref<ColorRampBlendHandler> m_GridColorBlendHandler;

    std::vector<Ref<ColorRampBlendHandler>> m_UIColorBlendHandlers;
    Ref<ColorRampBlendHandler> m_CarpetColorRampBlendHandler;
    Ref<Board> m_Board;
};
}
