/*
 * Holds an RSA key of its own for each object, gives out the public half as XML and signs
 * documents with the private half. Whoever checks a document needs the PublicKey of the same
 * Signer.
 */
#include "tests/persistence/Signer.h"

#include "engine/data/Bytes.h"

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>

#include <vector>

namespace game
{
namespace
{
// The leading zero bytes are not part of the result, so its length follows from the value.
std::string Number(EVP_PKEY* key, const char* name)
{
    BIGNUM* number = nullptr;
    EVP_PKEY_get_bn_param(key, name, &number);
    std::string bytes(std::size_t(BN_num_bytes(number)), '\0');
    BN_bn2bin(number, reinterpret_cast<unsigned char*>(bytes.data()));
    BN_free(number);
    return engine::ToBase64(bytes);
}
}

Signer::Signer() : m_Key(EVP_RSA_gen(2048)) {}
Signer::~Signer() { EVP_PKEY_free(static_cast<EVP_PKEY*>(m_Key)); }

std::string Signer::PublicKey() const
{
    // The header knows the key just as a void pointer and so needs no OpenSSL, hence the casts
    // here.
    EVP_PKEY* const key = static_cast<EVP_PKEY*>(m_Key);
    return "<RSAKeyValue><Modulus>" + Number(key, OSSL_PKEY_PARAM_RSA_N) + "</Modulus><Exponent>" + Number(key, OSSL_PKEY_PARAM_RSA_E) +
           "</Exponent></RSAKeyValue>";
}

std::string Signer::Sign(std::string_view document) const
{
    EVP_MD_CTX* const context = EVP_MD_CTX_new();
    EVP_DigestSignInit(context, nullptr, EVP_sha256(), nullptr, static_cast<EVP_PKEY*>(m_Key));
    // 2048 bits of key make a signature of 256 bytes.
    std::string signature(256, '\0');
    std::size_t size = signature.size();
    EVP_DigestSign(context, reinterpret_cast<unsigned char*>(signature.data()), &size,
                   reinterpret_cast<const unsigned char*>(document.data()), document.size());
    EVP_MD_CTX_free(context);
    // Added as a char, the zero byte survives and parts the document from its signature.
    return std::string(document) + '\0' + engine::ToBase64(signature);
}
}
