/*
 * Builds the address of the headline picture from the active language and has it downloaded, at
 * Init and again when the locale changes.
 */
#include "news/hub/configuration/LocalizedHeaderRequest.h"

#include "core/singletons/CoreServices.h"
#include "engine/data/Characters.h"
#include "localization/ILocalizationService.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "news/catalogue/PemboNetworkContentProvider.h"
#include "news/catalogue/PemboNetworkCreativesConfiguration.h"

namespace game
{
namespace
{
PerRun<std::string> s_HeaderUrl;
}

const std::string& LocalizedHeaderRequest::HeaderRemoteURL() { return *s_HeaderUrl; }

void LocalizedHeaderRequest::Init()
{
    // Without the service the headline is still fetched once below, but doesn't follow a change of
    // language.
    if (const auto service = CoreServices::Get<ILocalizationService>())
        service->LocaleUpdated.AddOnce(this, &LocalizedHeaderRequest::OnLocaleUpdated);
    CacheHeader();
}

void LocalizedHeaderRequest::CacheHeader()
{
    // A tag of "de" ends in "MorePemboMagic_DE.png", and an empty one in "MorePemboMagic_EN.png".
    const std::string tag = PemboNetworkHubButtonManager::GetActiveLanguageTag();
    *s_HeaderUrl = PemboNetworkCreativesConfiguration::HubUIAssetPath() + "Localization/MorePemboBanner/MorePemboMagic_" +
                   (tag.empty() ? "EN" : ToUpper(tag)) + ".png";
    PemboNetworkContentProvider::Instance()->Download({*s_HeaderUrl});
}
}
