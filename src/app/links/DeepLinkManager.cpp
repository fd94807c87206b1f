/*
 * Receives the links that open the game and hands them to DeepLinkHandler. The instance is
 * prepared after the first scene and makes itself the listener of NativeApp when it initializes.
 */
#include "app/links/DeepLinkManager.h"

#include "app/device/NativeApp.h"
#include "app/links/DeepLinkHandler.h"
#include "core/json/PemboJson.h"
#include "engine/scene/LaunchHook.h"

namespace game
{
ENGINE_FIELDS(DeepLinkManager, &DeepLinkManager::OnOpenUrl)

namespace
{
// One link may have opened the game.
const LaunchHook s_Launch(eLaunch::AFTER_FIRST_SCENE, DeepLinkManager::PrewarmInstance);
}

void DeepLinkManager::Initialize()
{
    Super::Initialize();
    NativeApp::SetListener(this);
}

void DeepLinkManager::OnOpenUrl(const std::string& uri)
{
    const JsonValue json = PemboJson::jsonDecode(uri);
    const Hashtable* const table = json.As<Hashtable>();
    // The message {"url":"a"} hands on a. Anything that is not a JSON object with such a text is
    // handed on whole, as a plain link.
    DeepLinkHandler::HandleUri(table ? table->TryGetValue<std::string>("url").value_or(uri) : uri);
}
}
