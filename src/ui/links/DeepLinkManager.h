#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
// Hears of the links by which the game is opened from outside, such as "pembo://SELECT_MAIN_MENU_PACK/COUNTRYSIDE".
class DeepLinkManager : public SingletonComponent<DeepLinkManager>
{
    ENGINE_CLASS(DeepLinkManager, SingletonComponent<DeepLinkManager>)

public:
    // The device calls it by name, with the link or with a JSON object that has it as "url".
    void OnOpenUrl(const std::string& uri);
    void OpenUri(const std::string& uri) { OnOpenUrl(uri); }

protected:
    void Initialize() override;
};
}
