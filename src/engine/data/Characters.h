#pragma once

#include <string>
#include <string_view>

// Texts are UTF-8. Whoever looks at single characters walks by code point, and never by byte.

namespace engine
{
// The code point that begins at a place, which moves behind it. Broken bytes give U+FFFD one by one.
char32_t NextCharacter(std::string_view text, std::size_t& place);
void AppendCharacter(std::string& text, char32_t character);
// The character beyond U+FFFF that two 16-bit units mean together; 0 when they are no such pair.
char32_t JoinHalves(char32_t first, char32_t second);

std::u32string ToCharacters(std::string_view text);
std::string ToText(std::u32string_view characters);
// As 16-bit units, two for each character beyond U+FFFF. Some stored data counts by them.
std::u16string ToUnits(std::string_view text);
std::string ToText(std::u16string_view units);

// By the Unicode classes: the marks of every script count. U+200B, where a line may break, is no white space.
bool IsWhiteSpace(char32_t character);
bool IsLetter(char32_t character);
bool IsDigit(char32_t character);
bool IsUpper(char32_t character);

// Character by character, the same in every language.
char32_t ToUpper(char32_t character);
char32_t ToLower(char32_t character);
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);

// Without the white space around it.
std::string_view Trim(std::string_view text);
}
