/*
 * Plays the signing side of a data server. One RSA key serves the whole process: its public half
 * goes into the client's settings, and its private half signs the documents, so answers fit
 * whatever settings BelieveServer has written.
 */
#include "tests/persistence/DataServerTest.h"

#include "core/json/PemboJson.h"
#include "engine/data/Bytes.h"

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>

namespace game
{
namespace
{
// Made once, since that takes a while.
EVP_PKEY* Key()
{
    static const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> s_Key(EVP_RSA_gen(2048), EVP_PKEY_free);
    return s_Key.get();
}

// OpenSSL allocates the number because the pointer starts as null, hence the BN_free. The bytes go
// out with the highest first and without leading zeros: the usual exponent 65537 is 01 00 01 and
// becomes "AQAB".
std::string Number(const char* name)
{
    BIGNUM* number = nullptr;
    EVP_PKEY_get_bn_param(Key(), name, &number);
    std::string bytes(std::size_t(BN_num_bytes(number)), '\0');
    BN_bn2bin(number, reinterpret_cast<unsigned char*>(bytes.data()));
    BN_free(number);
    return engine::ToBase64(bytes);
}
}

// A zero byte stands before the signature.
std::string SignedDocument(std::string_view document)
{
    EVP_MD_CTX* const context = EVP_MD_CTX_new();
    EVP_DigestSignInit(context, nullptr, EVP_sha256(), nullptr, Key());
    // A signature is as long as the key, and 2048 bits are 256 bytes.
    std::string signature(256, '\0');
    std::size_t size = signature.size();
    EVP_DigestSign(context, reinterpret_cast<unsigned char*>(signature.data()), &size,
                   reinterpret_cast<const unsigned char*>(document.data()), document.size());
    EVP_MD_CTX_free(context);
    // The zero is added as a char. As a string literal it would end at once and add nothing.
    return std::string(document) + '\0' + engine::ToBase64(signature);
}

std::string SignedAnswer(const std::map<std::string, std::string>& documents)
{
    ArrayList keys;
    Hashtable answer;
    for (const auto& [key, document] : documents)
    {
        keys.push_back(key);
        answer[key] = SignedDocument(document);
    }
    // The answer lists its documents under "query", so no document may have that key itself.
    answer["query"] = Hashtable{{"s", keys}};
    return PemboJson::toJson(answer);
}

void DataServerTest::BelieveServer(const std::string& address)
{
    const std::string key = "<RSAKeyValue><Modulus>" + Number(OSSL_PKEY_PARAM_RSA_N) + "</Modulus><Exponent>" +
                            Number(OSSL_PKEY_PARAM_RSA_E) + "</Exponent></RSAKeyValue>";
    ReplaceResource("Initialization/Settings/DataServerClient.asset",
                    R"({ "type": "DataServerClientSettings", "m_BrandName": "Pembo & Co", "m_AppName": "Toys", "m_ProductionURL": ")" +
                        address + R"(", "m_PublicKey": ")" + key + "\" }");
}
}
