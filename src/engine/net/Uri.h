#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine
{
// An address such as "https://host/apps/icon.png?size=2", or a link into the game.
class Uri
{
public:
    // Lenient, so that a link typed by hand still opens: see IsWellFormed. None without a scheme and what follows it.
    static std::optional<Uri> Parse(std::string_view text);

    const std::string& Text() const { return m_Text; }
    // In lower case, as the host is.
    const std::string& Scheme() const { return m_Scheme; }
    const std::string& Host() const { return m_Host; }
    // -1 when it names none.
    int Port() const { return m_Port; }
    // These as they are written. The path begins with "/" when there is a host.
    const std::string& Path() const { return m_Path; }
    const std::string& Query() const { return m_Query; }
    const std::string& Fragment() const { return m_Fragment; }

    // Whether every character that must be coded is (RFC 3986).
    bool IsWellFormed() const;

private:
    std::string m_Text, m_Scheme, m_Host, m_Path, m_Query, m_Fragment;
    int m_Port = -1;
};

// For a value in an address: everything but letters, digits and "-_.~" becomes %XX.
std::string PercentEncode(std::string_view text);
// What is no code stays as it is.
std::string PercentDecode(std::string_view text);
}
