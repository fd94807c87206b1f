/*
 * Asks for the product of two small factors. Reset draws both and keeps the product in plain
 * digits, which TypedAnswerChallenge compares with the typed text, while the prompt gets its
 * digits from Write.
 */
#include "settings/gates/questions/MultiplicationChallenge.h"

#include "engine/base/Random.h"
#include "localization/GetLocalizedText.h"

#include <array>

namespace game
{
namespace
{
constexpr std::array FIRST_FACTORS{2, 3, 4, 6, 7, 8, 9};
constexpr std::array SECOND_FACTORS{2, 10};
constexpr int MOST_DRAWS = 200;

template <std::size_t N>
int AnyOf(const std::array<int, N>& numbers)
{
    // Counts on Int leaving out its upper bound, so that the index stays below N.
    return numbers[std::size_t(engine::GlobalRandom().Int(0, int(N)))];
}

// With the digits of the player's language.
std::string Write(int number)
{
    std::string text;
    for (const char digit : std::to_string(number))
        text += GetLocalizedText(std::string("AGEGATE_DIGIT_") + digit, std::string(1, digit));
    return text;
}
}

void MultiplicationChallenge::Reset()
{
    int first = 0, second = 0;
    // Not what has just been answered.
    const std::string before = std::move(m_Answer);
    // The first draw ignores m_Answer, which has been moved from. After 20, a draw of 2 and 10 is
    // thrown away, though the 200th would stand.
    for (int draw = 0; draw < MOST_DRAWS && (draw == 0 || m_Answer == before); ++draw)
    {
        first = AnyOf(FIRST_FACTORS);
        second = AnyOf(SECOND_FACTORS);
        m_Answer = std::to_string(first * second);
    }
    if (engine::GlobalRandom().Int(0, 2) == 0)
        std::swap(first, second);
    m_Prompt = Write(first) + " x " + Write(second) + " = ?";
    m_Title = GetLocalizedText("AGEGATE_MULTIPLICATION", "AGEGATE_MULTIPLICATION");
}
}
