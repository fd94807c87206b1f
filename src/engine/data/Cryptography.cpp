/*
 * Wraps OpenSSL for digests, random identifiers, the check of RSA signatures and the key in a
 * certificate. Binary data goes in and out as strings of bytes. Objects of the library are held in
 * Made pointers, which free them on return and on exceptions alike. IsSignedBy builds a key
 * through ReadKey before it verifies.
 */
#include "engine/data/Cryptography.h"

#include "engine/data/Bytes.h"
#include "engine/data/Characters.h"
#include "engine/data/Xml.h"

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/rand.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

#include <memory>
#include <stdexcept>

namespace engine
{
namespace
{
// Lets go of what the library has made.
template <auto Free>
struct sFree
{
    // The freeing function is part of the type, so the pointer needn't carry it. std::unique_ptr
    // doesn't call this for null.
    template <class T>
    void operator()(T* made) const
    {
        Free(made);
    }
};
template <class T, auto Free>
using Made = std::unique_ptr<T, sFree<Free>>;

const unsigned char* Begin(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }

std::string Digest(const EVP_MD* kind, std::string_view data)
{
    // Room for the longest digest; the size then tells how much was used, 32 bytes for SHA-256.
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    if (!EVP_Digest(data.data(), data.size(), reinterpret_cast<unsigned char*>(digest.data()), &size, kind, nullptr))
        throw std::runtime_error("the digest is not available");
    digest.resize(size);
    return digest;
}

Made<EVP_PKEY, EVP_PKEY_free> ReadKey(std::string_view xml)
{
    const XmlElement root = ReadXml(xml);
    const auto number = [&](const char* name)
    {
        const auto child = root.Child(name);
        const auto bytes = child ? FromBase64(child->Text()) : std::nullopt;
        // A missing element, broken Base64 and an empty number all end here, with the name of the
        // element.
        if (!bytes || bytes->empty())
            throw std::invalid_argument(std::string("the key has no ") + name);
        // The highest byte comes first: "AQAB" is 01 00 01 and gives 65537.
        return Made<BIGNUM, BN_free>(BN_bin2bn(Begin(*bytes), int(bytes->size()), nullptr));
    };
    // The builder keeps only pointers to these numbers until OSSL_PARAM_BLD_to_param has run, so
    // they must live that long.
    const auto modulus = number("Modulus"), exponent = number("Exponent");

    const Made<OSSL_PARAM_BLD, OSSL_PARAM_BLD_free> builder(OSSL_PARAM_BLD_new());
    OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_N, modulus.get());
    OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_E, exponent.get());
    const Made<OSSL_PARAM, OSSL_PARAM_free> parameters(OSSL_PARAM_BLD_to_param(builder.get()));
    const Made<EVP_PKEY_CTX, EVP_PKEY_CTX_free> context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
    EVP_PKEY* key = nullptr;
    if (EVP_PKEY_fromdata_init(context.get()) <= 0 || EVP_PKEY_fromdata(context.get(), &key, EVP_PKEY_PUBLIC_KEY, parameters.get()) <= 0)
        throw std::invalid_argument("the numbers are no RSA key");
    return Made<EVP_PKEY, EVP_PKEY_free>(key);
}
}

std::string Md5(std::string_view data) { return Digest(EVP_md5(), data); }
std::string Sha1(std::string_view data) { return Digest(EVP_sha1(), data); }
std::string Sha256(std::string_view data) { return Digest(EVP_sha256(), data); }
std::string Sha512(std::string_view data) { return Digest(EVP_sha512(), data); }

std::string MakeGuid()
{
    unsigned char bytes[16];
    if (RAND_bytes(bytes, sizeof bytes) <= 0)
        throw std::runtime_error("the system gives no random numbers");
    // They tell that it is a random one.
    bytes[6] = (bytes[6] & 0x0F) | 0x40;
    // The upper half of byte 6 is now 4, the version. Here the top two bits become 10, the
    // variant: 0xFF turns into 0xBF.
    bytes[8] = (bytes[8] & 0x3F) | 0x80;
    std::string text = ToHex({reinterpret_cast<char*>(bytes), sizeof bytes});
    // From back to front, so that a dash doesn't shift the places still to come. The groups have
    // 8, 4, 4, 4 and 12 digits.
    for (const std::size_t place : {20, 16, 12, 8})
        text.insert(place, 1, '-');
    return text;
}

bool IsSignedBy(std::string_view keyXml, std::string_view data, std::string_view signature)
{
    Made<EVP_PKEY, EVP_PKEY_free> key;
    try
    {
        // Numbers that are missing or no key already throw std::invalid_argument; only errors of
        // the XML are turned into it below.
        key = ReadKey(keyXml);
    }
    catch (const XmlError& error)
    {
        throw std::invalid_argument(std::string("the key cannot be read: ") + error.what());
    }
    // PKCS #1 v1.5 is what it takes unless told otherwise.
    const Made<EVP_MD_CTX, EVP_MD_CTX_free> context(EVP_MD_CTX_new());
    // A mismatch gives 0 and an error may give less than 0, so only exactly 1 counts as signed.
    return EVP_DigestVerifyInit(context.get(), nullptr, EVP_sha256(), nullptr, key.get()) > 0 &&
           EVP_DigestVerify(context.get(), Begin(signature), signature.size(), Begin(data), data.size()) == 1;
}

std::optional<std::string> PublicKeyOf(std::string_view certificate)
{
    // d2i_X509 moves the pointer it is given, hence a variable of its own.
    const unsigned char* begin = Begin(certificate);
    const Made<X509, X509_free> read(d2i_X509(nullptr, &begin, long(certificate.size())));
    // Points into the certificate: it isn't freed here and is valid only as long as read lives.
    const ASN1_BIT_STRING* const key = read ? X509_get0_pubkey_bitstr(read.get()) : nullptr;
    if (!key)
        return {};
    return ToUpper(ToHex({reinterpret_cast<const char*>(ASN1_STRING_get0_data(key)), std::size_t(ASN1_STRING_length(key))}));
}
}
