#pragma once

#include "settings/screen/sections/SettingsSection.h"
#include "ui/toolkit/PUITextContent.h"

namespace game
{
// Opens to a long text, which is laid out when somebody wants to read it.
class TextSection : public SettingsSection
{
    ENGINE_CLASS(TextSection, SettingsSection)

protected:
    void Initialize(Ref<SettingsConfiguration> configuration) override;
    void RegisterDelegates() override;
    void UnregisterDelegates() override;
    void OnFrame() override;

    virtual std::string FindText(const SettingsConfiguration& configuration) const = 0;

private:
    void ShowContent();
    void OnLayoutCompleted() { m_IsConstraintsUpdateRequested = true; }
    void OnLocaleUpdated(const Locale&);

    Ref<PUITextContent> m_ContentDisplay;
    // None once it has been laid out.
    std::optional<std::string> m_Content;
    // The block has to grow with its text.
    bool m_IsConstraintsUpdateRequested = false;
};

// Whose work is in the game.
class CreditsSection : public TextSection
{
    ENGINE_CLASS(CreditsSection, TextSection)

protected:
    std::string FindText(const SettingsConfiguration& configuration) const override { return configuration.Credits(); }
};

// What players ask, with the answers.
class HowToPlaySection : public TextSection
{
    ENGINE_CLASS(HowToPlaySection, TextSection)

public:
    // Each line of a question in bold letters, its answer, and an empty line.
    static std::string Format(const std::vector<HelpConfiguration::QuestionAnswerPair>& pairs);

protected:
    std::string FindText(const SettingsConfiguration& configuration) const override { return Format(configuration.HowToPlay()); }
};
}
