/*
 * Keeps a long text ready and lays it out when the section begins to open. Initialize stores what
 * the subclass finds, and ShowContent hands it to the display once. A new locale fetches the text
 * again and shows it. A finished layout only sets a flag, which OnFrame turns into an update of
 * the constraints.
 */
#include "settings/screen/sections/TextSection.h"

#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"

#include <sstream>

namespace game
{
ENGINE_FIELDS(TextSection, m_ContentDisplay)
ENGINE_FIELDS(CreditsSection)
ENGINE_FIELDS(HowToPlaySection)

void TextSection::Initialize(Ref<SettingsConfiguration> configuration) { m_Content = FindText(*configuration); }

void TextSection::RegisterDelegates()
{
    if (m_Expandable)
        m_Expandable->OpenStarted.AddOnce(this, &TextSection::ShowContent);
    if (m_ContentDisplay)
        m_ContentDisplay->LayoutCompleted.AddOnce(this, &TextSection::OnLayoutCompleted);
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.AddOnce(this, &TextSection::OnLocaleUpdated);
}

void TextSection::UnregisterDelegates()
{
    if (m_Expandable)
        m_Expandable->OpenStarted.Remove(this, &TextSection::ShowContent);
    if (m_ContentDisplay)
        m_ContentDisplay->LayoutCompleted.Remove(this, &TextSection::OnLayoutCompleted);
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.Remove(this, &TextSection::OnLocaleUpdated);
}

void TextSection::ShowContent()
{
    // Taking the text out lets a second opening lay out nothing, until Initialize stores a new
    // one.
    if (const auto content = std::exchange(m_Content, std::nullopt); content && m_ContentDisplay)
        m_ContentDisplay->SetContent(*content);
}

// One that is open speaks the new language at once.
void TextSection::OnLocaleUpdated(const Locale&)
{
    if (!Configuration())
        return;
    Initialize(Configuration());
    ShowContent();
}

void TextSection::OnFrame()
{
    // The flag is cleared as it is read, so several layouts before one frame lead to a single
    // update.
    if (std::exchange(m_IsConstraintsUpdateRequested, false) && m_Expandable)
        m_Expandable->UpdateConstraints();
}

std::string HowToPlaySection::Format(const std::vector<HelpConfiguration::QuestionAnswerPair>& pairs)
{
    std::string text;
    for (const auto& pair : pairs)
    {
        const std::string question = GetLocalizedText(pair.Question, ""), answer = GetLocalizedText(pair.Answer, "");
        std::istringstream lines(question);
        // A question with the lines A and B and the answer C gives a bold A, a bold B and a plain
        // C, each on its own line. Without an answer the question is left out too.
        for (std::string line; !answer.empty() && std::getline(lines, line);)
            text += "<b>" + line + "</b>\n";
        if (!question.empty() && !answer.empty())
            text += answer + "\n";
        text += "\n";
    }
    while (text.ends_with('\n'))
        text.pop_back();
    // Pairs left out at the start still add line breaks, which are cut here. For an empty text
    // find_first_not_of gives npos, on which substr would throw; min turns it into 0.
    return text.substr(std::min(text.find_first_not_of('\n'), text.size()));
}
}
