#pragma once

#include "localization/LocalizedUrl.h"
#include "persistence/configuration/FilterableConfiguration.h"
#include "persistence/configuration/UrlMap.h"

namespace game
{
// What players ask, with the answers, and the page where there are more.
class HelpConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(HelpConfiguration, FilterableConfiguration)

public:
    struct QuestionAnswerPair
    {
        // Keys of their texts.
        std::string Question, Answer;
        // Where it is worth asking.
        std::vector<std::string> Platforms;
    };

    std::string Key() const override { return "Help"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    // In the order of the document, each question once.
    const std::vector<QuestionAnswerPair>& HowToPlay() const { return m_HowToPlay; }
    // In the player's language; empty without a page.
    std::string HelpAndFaqUrl() const { return m_HelpAndFaqUrl.GetUrl(); }

    static bool ShouldShowQuestionAnswerPair(const QuestionAnswerPair& pair);

private:
    void Add(QuestionAnswerPair pair);

    std::vector<QuestionAnswerPair> m_HowToPlay;
    LocalizedUrl m_HelpAndFaqUrl;
};
}
