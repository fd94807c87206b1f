#pragma once

#include "engine/Engine.h"

namespace game
{
class BuilderMode;
class ColorRampBlendHandler;
class GameUIController;
class GridObject;

// Colours board, carpet and controls like the world from which most pieces of the layout come.
class BuilderModeThemeHandler : public Component
{
    ENGINE_CLASS(BuilderModeThemeHandler, Component)

public:
    void Initialize(Ref<BuilderMode> builderMode);
    void InitializeForGameScene(Ref<GameUIController> gameUIController);
    void ForceRefreshColorThemedAssets();
    // That of the table on which the layout stands.
    void SetCarpetColorRampBlendHandler(Ref<ColorRampBlendHandler> newColorRampBlendHandler);

protected:
    void OnDestroy() override;

private:
    Ref<ColorRampBlendHandler> m_GridColorBlendHandler, m_CarpetColorRampBlendHandler;
};
}
