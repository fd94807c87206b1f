/*
 * Evaluates a formula in two passes. The first reorders it into postfix, holding operators on a
 * stack until their right operand has been written; the second runs through that text with a stack
 * of numbers. Both rely on the blank behind each token: it ends a number, and it tells a minus
 * that subtracts from one that is a sign.
 */
#include "core/maths/MathEvaluator.h"

#include "engine/data/NumberText.h"

#include <cmath>

namespace game
{
namespace
{
bool IsDigit(char c) { return (c >= '0' && c <= '9') || c == '.'; }

int Strength(char op) { return op == '+' || op == '-' ? 1 : op == '*' || op == '/' ? 2 : 3; }

float Pop(std::vector<float>& values)
{
    if (values.empty())
        throw std::invalid_argument("the equation has too few numbers");
    const float value = values.back();
    values.pop_back();
    return value;
}
}

bool MathEvaluator::IsValidOperator(char op) { return std::string_view("+-*/^").find(op) != std::string_view::npos; }

// Equal strength counts as well, which is what makes operators group from the left: 8-3-2 is 3,
// and 2^3^2 is 64.
bool MathEvaluator::ComparePrecedence(char top, char next) { return Strength(top) >= Strength(next); }

std::string MathEvaluator::ConvertInfixToPostfix(std::string_view infix)
{
    std::string postfix, number, operators;
    const auto write = [&](std::string_view token) { postfix.append(token).append(1, ' '); };
    const auto endNumber = [&]
    {
        if (!number.empty())
            write(std::exchange(number, {}));
    };
    // Down to the nearest opening parenthesis.
    const auto popWhile = [&](auto&& isDue)
    {
        while (!operators.empty() && operators.back() != '(' && isDue(operators.back()))
        {
            write({&operators.back(), 1});
            operators.pop_back();
        }
    };

    // A minus is a sign unless a number or a closing parenthesis stands before it.
    bool isAfterParenthesis = false;
    for (const char c : infix)
    {
        if (c == ' ')
            continue;
        // In "3--2" the first minus finds the number 3 and becomes an operator, the second finds
        // none and starts the number -2. Blanks are skipped without ending a number, so "3 - 2"
        // still subtracts.
        if (IsDigit(c) || c == ',' || (c == '-' && number.empty() && !isAfterParenthesis))
        {
            number += c == ',' ? '.' : c;
            isAfterParenthesis = false;
            continue;
        }
        endNumber();
        isAfterParenthesis = c == ')';
        if (c == '(')
            operators += c;
        else if (c == ')')
        {
            // Writes what waits inside the parentheses, then drops the opening one. A closing
            // parenthesis without a partner finds the stack empty and has no further effect.
            popWhile([](char) { return true; });
            if (!operators.empty())
                operators.pop_back();
        }
        else if (IsValidOperator(c))
        {
            popWhile([c](char top) { return ComparePrecedence(top, c); });
            operators += c;
        }
    }
    endNumber();
    // A parenthesis that was never closed is written out here as well; the evaluator passes over
    // it.
    for (; !operators.empty(); operators.pop_back())
        write({&operators.back(), 1});
    return postfix;
}

float MathEvaluator::EvaluatePostFix(std::string_view postfix)
{
    std::vector<float> values;
    std::string number;
    for (std::size_t i = 0; i < postfix.size(); ++i)
    {
        const char c = postfix[i];
        // In "3 -2 + " the minus touches a digit and is a sign; in "3 2 - " a blank follows and it
        // subtracts.
        const bool isSign = c == '-' && number.empty() && i + 1 < postfix.size() && postfix[i + 1] != ' ';
        if (IsDigit(c) || isSign)
        {
            number += c;
            continue;
        }
        // A number is stored only when the character after it is reached, so the last one needs
        // its blank too.
        if (!number.empty())
        {
            // Text that is no number is logged and left out, so a later operator may find too few
            // values and throw.
            if (const std::optional<double> value = ParseNumber(number))
                values.push_back(float(*value));
            else
                LogError("Equation invalid: " + number + " is not a float!");
            number.clear();
        }
        if (IsValidOperator(c))
        {
            // The right operand was pushed last and comes off first: "8 2 / " gives 8 / 2.
            // Swapping the two calls would turn round every subtraction, division and power.
            const float next = Pop(values), previous = Pop(values);
            values.push_back(ApplyOperator(next, previous, c));
        }
    }
    return Pop(values);
}

float MathEvaluator::ApplyOperator(float operandNext, float operandPrevious, char op)
{
    switch (op)
    {
    case '*':
        return operandPrevious * operandNext;
    case '+':
        return operandPrevious + operandNext;
    case '-':
        return operandPrevious - operandNext;
    case '^':
        return std::pow(operandPrevious, operandNext);
    case '/':
        if (operandNext != 0)
            return operandPrevious / operandNext;
        // The -1 is an ordinary value to the rest of the formula: "4+1/0" gives 3.
        LogError("Divide by Zero!!! Common!");
        return -1;
    default:
        return -1;
    }
}
}
