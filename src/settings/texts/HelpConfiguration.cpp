/*
 * Reads the questions with their answers, and the page that has more. Each load replaces the
 * pairs, whereas the page stays as it was if the document has none. Pairs pass through Add, which
 * keeps those meant for this platform and drops a question it already has.
 */
#include "settings/texts/HelpConfiguration.h"

#include "core/log/Depembo.h"
#include "persistence/configuration/ReadSetting.h"

namespace game
{
ENGINE_FIELDS(HelpConfiguration)

void HelpConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    if (const JsonValue* const urls = values.Find("HelpAndFaqUrl"); urls && urls->As<Hashtable>())
        m_HelpAndFaqUrl.Load(*urls->As<Hashtable>());
    m_HowToPlay.clear();
    const JsonValue* const pairs = values.Find("HowToPlay");
    // The conditional makes a list of its own, empty where the document has none, and it lives
    // until the loop ends.
    for (const JsonValue& value : pairs && pairs->As<ArrayList>() ? *pairs->As<ArrayList>() : ArrayList())
        if (const Hashtable* const entry = value.As<Hashtable>())
            Add({.Question = ReadSetting(*entry, "Question", ""),
                 .Answer = ReadSetting(*entry, "Answer", ""),
                 .Platforms = entry->GetTexts("Platforms")});
}

void HelpConfiguration::Add(QuestionAnswerPair pair)
{
    if (!ShouldShowQuestionAnswerPair(pair))
        return;
    // Checked after the platform, so the same question for another platform isn't a duplicate. Of
    // two that fit, the first stays.
    if (std::ranges::find(m_HowToPlay, pair.Question, &QuestionAnswerPair::Question) != m_HowToPlay.end())
        return Depembo::LogWarning("PemboSettings",
                                   "Attempted to add the same " + pair.Question + " twice. Check your Help.json file for conflicts.");
    m_HowToPlay.push_back(std::move(pair));
}

bool HelpConfiguration::ShouldShowQuestionAnswerPair(const QuestionAnswerPair& pair)
{
    const auto isThisOne = [](const std::string& platform) { return platform == "GOOGLEPLAY" || platform == "ANDROID"; };
    // An empty list of platforms matches nothing, so such a pair isn't shown.
    return !pair.Question.empty() && !pair.Answer.empty() && std::ranges::any_of(pair.Platforms, isThisOne);
}
}
