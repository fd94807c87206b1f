#include "app/links/DeepLinkManager.h"

#include "app/links/DeepLinkHandler.h"
#include "core/json/PemboJson.h"
#include "platform/NativeApp.h"

namespace game
{
ENGINE_FIELDS(DeepLinkManager, &DeepLinkManager::OnOpenUrl)

void DeepLinkManager::Initialize()
{
    Super::Initialize();
    NativeApp::SetListener(this);
}

void DeepLinkManager::OnOpenUrl(const std::string& uri)
{
    const JsonValue json = PemboJson::jsonDecode(uri);
    const Hashtable* const table = json.As<Hashtable>();
    DeepLinkHandler::HandleUri(table ? table->TryGetValue<std::string>("url").value_or(uri) : uri);
}
}
