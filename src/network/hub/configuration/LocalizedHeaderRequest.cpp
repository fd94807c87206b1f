#include "network/hub/configuration/LocalizedHeaderRequest.h"

#include "core/singletons/CoreServices.h"
#include "engine/data/Characters.h"
#include "localization/ILocalizationService.h"
#include "network/catalogue/PemboNetworkContentProvider.h"
#include "network/catalogue/PemboNetworkCreativesConfiguration.h"

namespace game
{
namespace
{
PerRun<std::string> s_HeaderUrl;

std::string LanguageTag()
{
    const auto service = CoreServices::Get<ILocalizationService>();
    const auto locale = service ? service->GetLocale() : std::nullopt;
    const std::string tag = locale ? ToUpper(locale->GetLanguage().GetTag()) : "";
    return tag.empty() ? "EN" : tag;
}
}

const std::string& LocalizedHeaderRequest::HeaderRemoteURL() { return *s_HeaderUrl; }

void LocalizedHeaderRequest::Init()
{
    if (const auto service = CoreServices::Get<ILocalizationService>())
        service->LocaleUpdated.AddOnce(this, &LocalizedHeaderRequest::OnLocaleUpdated);
    CacheHeader();
}

void LocalizedHeaderRequest::CacheHeader()
{
    *s_HeaderUrl =
        PemboNetworkCreativesConfiguration::HubUIAssetPath() + "Localization/MorePemboBanner/MorePemboMagic_" + LanguageTag() + ".png";
    PemboNetworkContentProvider::Instance()->Download({*s_HeaderUrl});
}
}
