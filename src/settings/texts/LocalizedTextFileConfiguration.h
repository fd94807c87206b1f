#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// A long text in each language of the game, such as the terms of use.
class LocalizedTextFileConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(LocalizedTextFileConfiguration, FilterableConfiguration)

public:
    static constexpr const char* DEFAULT_LANGUAGE_CODE = "en";

    void LoadFromJsonFile(const JSONFile& document) override;

    // Both in the player's language. A language that lacks the text shows it in English.
    std::string Title() const;
    virtual std::string Text() const;

protected:
    virtual const char* TitleLocalizationKey() const = 0;

private:
    std::map<std::string, std::string, std::less<>> m_Content;
};

// What grown-ups ask when something goes wrong.
class HelpAndFaqConfiguration : public LocalizedTextFileConfiguration
{
    ENGINE_CLASS(HelpAndFaqConfiguration, LocalizedTextFileConfiguration)

public:
    std::string Key() const override { return "HelpAndFaq"; }

protected:
    const char* TitleLocalizationKey() const override { return "SETTINGS_HELP_BUTTON"; }
};

// What players and maker agree on.
class UserAgreementConfiguration : public LocalizedTextFileConfiguration
{
    ENGINE_CLASS(UserAgreementConfiguration, LocalizedTextFileConfiguration)

public:
    std::string Key() const override { return "UserAgreement"; }

protected:
    const char* TitleLocalizationKey() const override { return "SETTINGS_USER_AGREEMENT_BUTTON"; }
};
}
