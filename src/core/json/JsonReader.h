#pragma once

#include "core/json/JsonValue.h"

namespace game
{
// Reads the first value of a JSON text. It is lenient, since stored files rely on it: commas may be missing or repeated, a
// broken table, list or text inside another becomes null and reading goes on behind it, and what follows the value is not
// looked at.
class JsonReader
{
public:
    // Deeper nesting is taken for an attack.
    static constexpr int DEPTH_LIMIT = 500;

    explicit JsonReader(std::string_view text) : m_Text(text) {}

    JsonValue Read();

    // No value begins the text, or something in it could not be passed over. The value is null then.
    bool HasFailed() const { return m_HasFailed; }
    // Some table, list or text was cut short or broken, and is null in the value.
    bool IsMalformed() const { return m_HasFailed || m_IsMalformed; }
    std::size_t Position() const { return m_Position; }

private:
    // Ends the reading from any depth.
    struct sUnreadable
    {
    };

    char LookAhead();
    void Skip(char begun);
    bool ReadValue(JsonValue& value);
    void ReadTable(JsonValue& value);
    void ReadList(JsonValue& value);
    bool ReadText(std::string& text);
    bool ReadEscape(std::string& text);
    bool ReadUnits(std::string& text);
    double ReadNumber();
    void Break(JsonValue& value);

    std::string_view m_Text;
    std::size_t m_Position = 0;
    int m_Depth = 0;
    bool m_HasFailed = false;
    bool m_IsMalformed = false;
};
}
