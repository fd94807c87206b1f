#pragma once

#include "engine/Engine.h"

namespace game
{
class ColorRampBlendHandler;
class MainMenuView;

// Gives the room behind the tables the colours of the world that stands in the middle.
class MainMenuBackgroundHandler : public Component
{
    ENGINE_CLASS(MainMenuBackgroundHandler, Component)

public:
    // Once.
    void Initialize(Ref<MainMenuView> mainMenuView);
    // With the id of a layout or a booklet.
    void UpdateTextures(std::string itemId);

private:
    Ref<MainMenuView> m_MainMenuView;
    std::vector<Ref<ColorRampBlendHandler>> m_UIColorRampHandlers;
};
}
