/*
 * Puts the fields of a time server's message into its bytes and takes them out by shifting, so
 * that the machine's own byte order doesn't matter.
 */
#include "persistence/time/NtpDatagram.h"

#include <algorithm>
#include <stdexcept>

namespace game
{
NtpDatagram::NtpDatagram(std::string_view bytes)
{
    if (bytes.size() != SIZE)
        throw std::invalid_argument("a message of a time server has 48 bytes, not " + std::to_string(bytes.size()));
    std::ranges::copy(bytes, m_Bytes.begin());
}

NtpDatagram::NtpDatagram(eMode mode, eVersion version, eLeapIndicator leapIndicator)
{
    // Two bits for the leap indicator, three for the version, three for the mode: NO_WARNING, V4
    // and CLIENT give 0 + 32 + 3 = 35.
    m_Bytes[0] = std::uint8_t(int(leapIndicator) << 6 | int(version) << 3 | int(mode));
}

void NtpDatagram::SetTransmitTimestamp(std::uint32_t seconds, std::uint32_t fraction)
{
    for (std::size_t i = 0; i < 4; ++i)
    {
        m_Bytes[TRANSMIT_TIMESTAMP + i] = std::uint8_t(seconds >> (24 - 8 * i));
        m_Bytes[TRANSMIT_TIMESTAMP + 4 + i] = std::uint8_t(fraction >> (24 - 8 * i));
    }
}

// Whole seconds, then parts of 2^32 to the second.
std::uint64_t NtpDatagram::ToTimestamp(std::size_t offset) const
{
    std::uint64_t seconds = 0, fraction = 0;
    for (std::size_t i = 0; i < 4; ++i)
    {
        seconds = seconds << 8 | m_Bytes[offset + i];
        fraction = fraction << 8 | m_Bytes[offset + 4 + i];
    }
    // A fraction of 2^31 is half a second: 2^31 * 1000 >> 32 = 500. The product needs the 64 bits.
    return seconds * 1000 + (fraction * 1000 >> 32);
}
}
