#pragma once

#include "settings/texts/LocalizedTextFileConfiguration.h"

namespace game
{
// What the game keeps and sends, as it is set up today. A line may begin with what must be true for it:
//   "[server] At each start the game asks …", "[no online] Nothing about you or your child."
// Lines know "maker" (the owner has said who answers for the game, and where), "server", "accounts", "reports", and "online", which is any
// of these three. {maker}, {address} and {date} stand for what the owner has filled in.
class PrivacyPolicyConfiguration : public LocalizedTextFileConfiguration
{
    ENGINE_CLASS(PrivacyPolicyConfiguration, LocalizedTextFileConfiguration)

public:
    std::string Key() const override { return "PrivacyPolicy"; }
    std::string Text() const override;

protected:
    const char* TitleLocalizationKey() const override { return "SETTINGS_PRIVACY_POLICY_BUTTON"; }
};
}
