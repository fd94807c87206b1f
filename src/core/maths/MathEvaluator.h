#pragma once

#include <string>
#include <string_view>

namespace game
{
// Works out a short formula such as "(1+2)*3". It knows + - * / and ^ for powers, all taken from left to right; a comma is
// a decimal point, blanks and unknown characters don't count.
struct MathEvaluator
{
    // Throws std::invalid_argument when an operator lacks a number, or there is none at all. Dividing by 0 gives -1.
    static float EvaluateEquation(std::string_view equation) { return EvaluatePostFix(ConvertInfixToPostfix(equation)); }

    // "3+4*2" becomes "3 4 2 * + ".
    static std::string ConvertInfixToPostfix(std::string_view infix);
    static float EvaluatePostFix(std::string_view postfix);

    static bool IsValidOperator(char op);
    // Whether the operator on top of the stack is applied before the next one.
    static bool ComparePrecedence(char top, char next);
    static float ApplyOperator(float operandNext, float operandPrevious, char op);
};
}
