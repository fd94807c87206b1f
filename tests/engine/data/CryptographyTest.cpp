/*
 * Checks digests, Base64, random ids, the RC2 cipher, RSA signatures and the reading of a key from
 * a certificate. Results are compared with fixed values from a standard or another tool where
 * there are any, and by a way there and back otherwise. Most functions give and take raw bytes in
 * a std::string, so the tests turn them to or from hexadecimal or Base64 at the edges. Broken
 * input gives an empty optional in most places, while a broken signing key throws.
 */
#include "engine/data/Cryptography.h"

#include "engine/data/Bytes.h"
#include "engine/data/Rc2.h"

#include <gtest/gtest.h>

#include <set>

namespace engine
{
namespace
{
// Reads two digits at a time and steps over single spaces between the groups, so "88 1e" gives two
// bytes. A space must not split a pair, and a single digit at the end is dropped.
std::string FromHex(std::string_view text)
{
    std::string bytes;
    for (std::size_t i = 0; i + 1 < text.size(); i += text[i] == ' ' ? 1 : 2)
        if (text[i] != ' ')
            bytes += char(std::stoi(std::string(text.substr(i, 2)), nullptr, 16));
    return bytes;
}
}

TEST(CryptographyTest, Digests)
{
    EXPECT_EQ(ToHex(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(ToHex(Sha512("abc")), "ddaf35a193617abacc417349ae20413112e6fa4e89a97ea20a9eeee64b55d39a"
                                    "2192992a274fc1a836ba3c23a3feebbd454d4423643ce80e2a9ac94fa54ca49f");
}

TEST(CryptographyTest, Base64)
{
    std::string all;
    for (int i = 0; i < 256; ++i)
        all += char(i);
    // The sizes run through all remainders of three, so endings with no, one and two padding signs
    // all occur, and the bytes take every value.
    for (std::size_t size = 0; size <= all.size(); ++size)
        EXPECT_EQ(FromBase64(ToBase64(all.substr(0, size))), all.substr(0, size));
    // 16 bytes are five groups of three and one byte over, which needs two padding signs.
    EXPECT_EQ(ToBase64("any carnal pleas"), "YW55IGNhcm5hbCBwbGVhcw==");
    // Line breaks and spaces within the text are skipped.
    EXPECT_EQ(FromBase64("YW55\r\n IGNh"), "any ca");
    // These have missing or too much padding, text after the padding, a sign outside the alphabet,
    // or nothing but padding. Each is refused as a whole, with no part of it decoded.
    for (const char* wrong : {"YQ", "YQ=", "Y===", "YQ==YQ==", "Y-Q=", "====", "="})
        EXPECT_EQ(FromBase64(wrong), std::nullopt) << wrong;
    // One mark stands for each UTF-16 unit, not for each byte: one for the é and two for the
    // emoji.
    EXPECT_EQ(ToAscii("aé😀"), "a???");
}

TEST(CryptographyTest, GuidsAreNeverTheSame)
{
    std::set<std::string> guids;
    for (int i = 0; i < 1000; ++i)
        guids.insert(MakeGuid());
    EXPECT_EQ(guids.size(), 1000u);
    EXPECT_EQ(guids.begin()->size(), 36u);
    // 32 digits and four dashes make the 36 characters. The 4 behind the second dash is the
    // version that marks a random id.
    for (const std::string& guid : guids)
        ASSERT_TRUE(guid[8] == '-' && guid[13] == '-' && guid[14] == '4' && guid[18] == '-' && guid[23] == '-') << guid;
}

// From RFC 2268, section 5.
TEST(CryptographyTest, TheOldCipherMeetsItsStandard)
{
    struct sCase
    {
        // How many bits of the key count, whatever its length: the same 16 bytes appear below with
        // 64 and with 128 and give different data.
        int m_Bits;
        const char *m_Key, *m_Plain, *m_Data;
    };
    // Encrypt pads what it is given, so the result is longer than the one block of the standard.
    // The first 16 digits are the 8 bytes of that block, and the rest is cut off before comparing.
    for (const auto& [bits, key, plain, data] : std::initializer_list<sCase>{
             {63, "00000000 00000000", "00000000 00000000", "ebb773f993278eff"},
             {64, "ffffffff ffffffff", "ffffffff ffffffff", "278b27e42e2f0d49"},
             {64, "30000000 00000000", "10000000 00000001", "30649edf9be7d2c2"},
             {64, "88", "00000000 00000000", "61a8a244adacccf0"},
             {64, "88bca90e 90875a", "00000000 00000000", "6ccf4308974c267f"},
             {64, "88bca90e 90875a7f 0f79c384 627bafb2", "00000000 00000000", "1a807d272bbe5db1"},
             {128, "88bca90e 90875a7f 0f79c384 627bafb2", "00000000 00000000", "2269552ab0f85ca6"},
             {129, "88bca90e 90875a7f 0f79c384 627bafb2 16f80a6f 85920584 c42fceb0 be255daf 1e", "00000000 00000000", "5b78d3a43dfff1f1"},
         })
        EXPECT_EQ(ToHex(Rc2(FromHex(key), bits).Encrypt(FromHex(plain), std::string(8, '\0'))).substr(0, 16), data) << key;
}

TEST(CryptographyTest, TheOldCipherReadsWhatItWrote)
{
    const Rc2 cipher("0123456789");
    const std::string start = "ABCDEFGH";
    // The lengths lie around the block of 8 bytes: none, 1, 7, 8, 9 and several blocks. Even the
    // empty text gives data, as the loop below shows that Decrypt refuses none at all.
    for (const std::string text : {"", "a", "sevench", "eight ch", "nine char", "a longer text of several blocks"})
        EXPECT_EQ(cipher.Decrypt(cipher.Encrypt(text, start), start), text);
    // Made by OpenSSL.
    EXPECT_EQ(ToHex(cipher.Encrypt("three old railways", start)), "4cf503209a3cf7d5bdbe7650cac60004ef2063395e59dfca");
    // Data that is empty or no whole number of blocks can't have come from Encrypt.
    for (const char* broken : {"", "short", "123456789"})
        EXPECT_EQ(cipher.Decrypt(broken, start), std::nullopt);
    // A wrong key may give nothing or other bytes, and both pass here. Only the original text
    // would be wrong.
    EXPECT_NE(Rc2("9876543210").Decrypt(cipher.Encrypt("railways", start), start), "railways");
}

// Made with OpenSSL.
namespace
{
// Stays in Base64, as the key text that the test builds holds it in this form.
constexpr const char* MODULUS =
    "lnmnA14OJqZxuv+8Ts6Ju5CNOt5mr3+brZ/5byGbtwyeLIo1H7TPQMxeLG3R/OvBbrVoslqVxFq87X2BFff0vs6lrC7sQS5klH44PwdzV40L/8"
    "PBxB/16iLAVTaTiQreHfOTT9pl15zs35v794Sf8iCWbid+D/7aa2FGnujl7kQIMM8X7LeioSEhwakiWTa7JPrjta3QJVuN3Gu4MMJ7/RZatag6"
    "eM9qXbCJNabgd+67piSSfqsJJUzO79Dkf+XhcQo/e1EWuakphXmz7atLx93LY07e2qrB+039P0NG78K2GzZbDle9bRrqrPYUMjcjz1iuW+lvaj"
    "SYMwWyOJ7GFw==";
// Belongs to the text "signed data" and to the modulus above. Changing any of the three means
// making the others again.
constexpr const char* SIGNATURE =
    "eGc+Q6QPo8wg0Kp0yvq6hBAOncMOhKXOQMz8Sw8KflSQmyCmNjg4h7LsPT89opllYwfz7jOjwLp4aECls/M//F33YiUxGLyn+TUaK1OoqGk3PT"
    "pphCkz+p1WeGyaqBw6Afh639AGCPAjHZy55KhPTb/jiZXHbbEOv31unECvuab+BvbeGaARm9rKPck1kV2NUlQwqTokEHfIWGf1w+sfsyMMLtmz"
    "6hGkwysre0lHEEuNMxbKvzJYeUp0lId0HdqK9E45erdjV3kfn7BTxjLDlf78vQoOSDCm6jwzR50y5/7/PBqVyxurd3pB3fZAwjpgDDsIpcRKuj"
    "0vnvlaxoFAng==";
constexpr const char* CERTIFICATE =
    "MIIB9jCCAV+gAwIBAgIUVp7cKwUCKvw8AW51PMdE/sbuhv0wDQYJKoZIhvcNAQELBQAwDDEKMAgGA1UEAwwBYTAgFw0yNjEyMjIxODQwMDVaGA"
    "8yMTI2MTEyODE4NDAwNVowDDEKMAgGA1UEAwwBYTCBnzANBgkqhkiG9w0BAQEFAAOBjQAwgYkCgYEAmpPU8TBXMP2vJDv/BuJmGHzUeIBjASPe"
    "lZfLBvnmH0zGQH1021KBSzjdIleuxx7VUIcm5k1badS2enmdF4Kp68atYrbIunrEOmpw6mIUoSShoJ0vMvAcfvZTnnc9R9RcFxs86vi3JRN+2T"
    "x41KDBBfqTZgTp2opXndkn9JT6SUUCAwEAAaNTMFEwHQYDVR0OBBYEFAHorSfcjwITGpv+jOGigcifdakYMB8GA1UdIwQYMBaAFAHorSfcjwIT"
    "Gpv+jOGigcifdakYMA8GA1UdEwEB/wQFMAMBAf8wDQYJKoZIhvcNAQELBQADgYEAFyQOoUjRjqNF+LKXrDY3FKmOFYh+OWfY0AXAV2gzaKIKRi"
    "OgPFkn7tP3mZH7yZl9c9TrjvUEPDUUthUWYe22gLWRr/44Yz+1/kUs4YAv3VyiY01Jz4QHEw094uBPoGuqC6o+SpNLc+HYfXEyVKcHbIjId32b"
    "cYZJ6dDX9civWcA=";
// PublicKeyOf gives its result as text in capital digits. The test compares the strings as they
// are, so the case matters, unlike the small digits that ToHex gives.
constexpr const char* CERTIFIED_KEY =
    "308189028181009A93D4F1305730FDAF243BFF06E266187CD47880630123DE9597CB06F9E61F4CC6407D74DB52814B38DD2257AEC71ED5"
    "508726E64D5B69D4B67A799D1782A9EBC6AD62B6C8BA7AC43A6A70EA6214A124A1A09D2F32F01C7EF6539E773D47D45C171B3CEAF8B725"
    "137ED93C78D4A0C105FA936604E9DA8A579DD927F494FA49450203010001";
}

TEST(CryptographyTest, OnlyTheOwnersSignatureCounts)
{
    const std::string key = "<RSAKeyValue><Modulus>" + std::string(MODULUS) + "</Modulus><Exponent>AQAB</Exponent></RSAKeyValue>";
    std::string signature = *FromBase64(SIGNATURE);
    EXPECT_TRUE(IsSignedBy(key, "signed data", signature));
    EXPECT_FALSE(IsSignedBy(key, "signed date", signature));
    // A missing signature is simply not valid and doesn't throw. Exceptions are kept for keys that
    // can't be read.
    EXPECT_FALSE(IsSignedBy(key, "signed data", ""));
    // A single changed bit is enough to make it fail.
    signature[100] ^= 1;
    EXPECT_FALSE(IsSignedBy(key, "signed data", signature));
    // An empty key, one without the elements, one whose modulus is no Base64 and one without an
    // exponent. Each throws, so a broken key isn't mistaken for a wrong signature.
    for (const char* wrong : {"", "<a/>", "<a><Modulus>?</Modulus><Exponent>AQAB</Exponent></a>", "<a><Modulus>AQAB</Modulus></a>"})
        EXPECT_THROW(IsSignedBy(wrong, "signed data", signature), std::invalid_argument) << wrong;
}

TEST(CryptographyTest, ACertificateTellsItsKey)
{
    const std::string certificate = *FromBase64(CERTIFICATE);
    EXPECT_EQ(PublicKeyOf(certificate), CERTIFIED_KEY);
    // Cut short, the certificate gives no key at all rather than part of one.
    EXPECT_EQ(PublicKeyOf(certificate.substr(0, 200)), std::nullopt);
    EXPECT_EQ(PublicKeyOf(""), std::nullopt);
}
}
