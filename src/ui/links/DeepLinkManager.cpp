/*
 * Receives links from the device and passes them to DeepLinkHandler, which finds the function to
 * call.
 */
#include "ui/links/DeepLinkManager.h"

#include "core/json/PemboJson.h"
#include "device/NativeApp.h"
#include "engine/scene/LaunchHook.h"
#include "ui/links/DeepLinkHandler.h"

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
    // Text that decodes to no table, or to one without a "url" text, is handed on as it came.
    const JsonValue json = PemboJson::jsonDecode(uri);
    const Hashtable* const table = json.As<Hashtable>();
    DeepLinkHandler::HandleUri(table ? table->TryGetValue<std::string>("url").value_or(uri) : uri);
}
}
