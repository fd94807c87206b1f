#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine
{
// The digest's own bytes; see ToHex and ToBase64.
std::string Md5(std::string_view data);
std::string Sha1(std::string_view data);
std::string Sha256(std::string_view data);
std::string Sha512(std::string_view data);

// A new one each time: "0f8fad5b-d9cb-469f-a165-70867728950e".
std::string MakeGuid();

// Whether the owner of an RSA key has signed this data (PKCS #1 v1.5 with SHA-256). The key is XML with Modulus and Exponent
// in Base64. Throws std::invalid_argument when that is no key.
bool IsSignedBy(std::string_view keyXml, std::string_view data, std::string_view signature);

// The bare key in an X.509 certificate, as upper-case hexadecimal digits. None for what is no certificate.
std::optional<std::string> PublicKeyOf(std::string_view certificate);
}
