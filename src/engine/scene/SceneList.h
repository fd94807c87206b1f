#pragma once

#include "engine/resources/Asset.h"

namespace engine
{
// The scenes that can be loaded by number, as paths: the resource "Scenes" of the game. The first is where it starts.
class SceneList : public Asset
{
    ENGINE_CLASS(SceneList, Asset)

public:
    std::vector<std::string> m_Scenes;
};
}
