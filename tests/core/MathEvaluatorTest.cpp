/*
 * Checks the evaluator in two steps: an equation is first rewritten in postfix order, then worked
 * out. Faults inside an equation are logged and survived, while one that lacks an operand throws.
 */
#include "core/maths/MathEvaluator.h"

#include "tests/support/GameTest.h"

namespace game
{
class MathEvaluatorTest : public GameTest
{
};

TEST_F(MathEvaluatorTest, WorksEquationsOut)
{
    struct sCase
    {
        const char* m_Equation;
        const char* m_Postfix;
        float m_Result;
    };
    // Powers are grouped from the left, so 2^3^2 is 8^2 = 64 and not 2^9 = 512. A comma is a
    // decimal point, and blanks vanish even between digits. In "2x3" the unknown letter only parts
    // the numbers, and the last one is the result.
    const sCase cases[] = {
        {"3+4*2", "3 4 2 * + ", 11},
        {"(1+2)*3", "1 2 + 3 * ", 9},
        {"10-2-3", "10 2 - 3 - ", 5},
        {"2^3^2", "2 3 ^ 2 ^ ", 64},
        {"2*-3", "2 -3 * ", -6},
        {"-3+1", "-3 1 + ", -2},
        {"1,5*2", "1.5 2 * ", 3},
        {"1 2+1", "12 1 + ", 13},
        {"2x3", "2 3 ", 3},
        {"2*(3-(1+1))", "2 3 1 1 + - * ", 2},
        {"(2", "2 ( ", 2},
        // A minus behind a parenthesis takes away.
        {"(1)-2", "1 2 - ", -1},
        {"(4)-(-2)", "4 -2 - ", 6},
    };
    for (const sCase& one : cases)
    {
        EXPECT_EQ(MathEvaluator::ConvertInfixToPostfix(one.m_Equation), one.m_Postfix);
        EXPECT_EQ(MathEvaluator::EvaluateEquation(one.m_Equation), one.m_Result) << one.m_Equation;
    }
}

TEST_F(MathEvaluatorTest, SaysWhatIsWrong)
{
    // The whole equation becomes 0: if only the quotient did, the sum would be 1.
    EXPECT_EQ(MathEvaluator::EvaluateEquation("8/0+1"), 0);
    EXPECT_EQ(MathEvaluator::EvaluateEquation("1.2.3x5+1"), 6) << "a broken number is left out";
    EXPECT_EQ(TakeLogged().size(), 2u);
    EXPECT_THROW(MathEvaluator::EvaluateEquation(""), std::invalid_argument);
    EXPECT_THROW(MathEvaluator::EvaluateEquation("1+"), std::invalid_argument);
}
}
