#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace game
{
// A message to or from a time server (RFC 5905): 48 bytes, the most significant first.
class NtpDatagram
{
public:
    enum class eMode
    {
        RESERVED,
        SYMMETRIC_ACTIVE,
        SYMMETRIC_PASSIVE,
        CLIENT,
        SERVER,
        BROADCAST,
        NTP_CONTROL_MESSAGE,
        RESERVED_FOR_PRIVATE_USE,
    };
    enum class eLeapIndicator
    {
        NO_WARNING,
        PLUS_ONE_SECOND,
        MINUS_ONE_SECOND,
        // The server doesn't know the time itself.
        RESERVED,
    };
    enum class eVersion
    {
        UNSPECIFIED,
        V1,
        V2,
        V3,
        V4,
    };
    static constexpr std::size_t SIZE = 48;

    // Throws std::invalid_argument for another length.
    explicit NtpDatagram(std::string_view bytes);
    NtpDatagram(eMode mode, eVersion version, eLeapIndicator leapIndicator = eLeapIndicator::NO_WARNING);

    eLeapIndicator LeapIndicator() const { return eLeapIndicator(m_Bytes[0] >> 6); }
    eVersion Version() const { return eVersion(m_Bytes[0] >> 3 & 7); }
    eMode Mode() const { return eMode(m_Bytes[0] & 7); }
    // How far it is from a clock of its own: 1 has one, from 16 on nothing is known.
    std::uint8_t Stratum() const { return m_Bytes[1]; }
    void SetStratum(std::uint8_t stratum) { m_Bytes[1] = stratum; }
    // When the server sent it, in milliseconds since 1900.
    std::uint64_t TransmitTimestamp() const { return ToTimestamp(TRANSMIT_TIMESTAMP); }
    void SetTransmitTimestamp(std::uint32_t seconds, std::uint32_t fraction);

    std::string Bytes() const { return {m_Bytes.begin(), m_Bytes.end()}; }

private:
    static constexpr std::size_t TRANSMIT_TIMESTAMP = 40;

    std::uint64_t ToTimestamp(std::size_t offset) const;

    std::array<std::uint8_t, SIZE> m_Bytes{};
};
}
