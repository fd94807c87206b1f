/*
 * Checks when a request accepts a server whose certificate nobody vouches for. SecureServer makes
 * a key and a certificate signed with it, and answers over TLS on the sockets that TestServer
 * hands it. Ask() passes on a function that may accept the certificate; the tests give none, one
 * that compares the public key, and ones that refuse, accept or throw.
 */
#include "engine/data/Cryptography.h"
#include "engine/net/Http.h"
#include "tests/engine/net/TestServer.h"
#include "tests/support/GameTest.h"

#include <openssl/ssl.h>

#include <chrono>

namespace game
{
namespace
{
// Proves itself by a certificate that nobody has signed.
class SecureServer
{
public:
    SecureServer()
    {
        X509* const certificate = X509_new();
        EVP_PKEY* const key = EVP_RSA_gen(2048);
        X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* const name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("toys"), -1, -1, 0);
        // Issuer and subject are the same name, which makes the certificate its own issuer.
        // Signing comes last, since the signature covers the fields set before it.
        X509_set_issuer_name(certificate, name);
        X509_sign(certificate, key, EVP_sha256());
        // The context takes its own references, so the certificate and the key can be freed below.
        SSL_CTX_use_certificate(m_Context, certificate);
        SSL_CTX_use_PrivateKey(m_Context, key);
        // With a null pointer i2d_X509 allocates the bytes itself, and they have to be freed with
        // OPENSSL_free.
        unsigned char* bytes = nullptr;
        const int size = i2d_X509(certificate, &bytes);
        m_Key = *PublicKeyOf({reinterpret_cast<char*>(bytes), std::size_t(size)});
        OPENSSL_free(bytes);
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
    ~SecureServer() { SSL_CTX_free(m_Context); }

    void Serve(const TestCaller& caller) const
    {
        SSL* const connection = SSL_new(m_Context);
        SSL_set_fd(connection, caller.Socket());
        char request[4096];
        // A client that refuses the certificate breaks off the handshake, and then no answer is
        // written.
        if (SSL_accept(connection) == 1 && SSL_read(connection, request, sizeof request) > 0)
        {
            const std::string answer = AnswerWith("secret", m_Status, "Connection: close\r\n" + m_Headers);
            SSL_write(connection, answer.data(), int(answer.size()));
            SSL_shutdown(connection);
        }
        SSL_free(connection);
    }

    std::string m_Key;
    std::string m_Status = "200 OK", m_Headers;

private:
    SSL_CTX* m_Context = SSL_CTX_new(TLS_server_method());
};
}

class HttpsTest : public GameTest
{
protected:
    HttpRequest Ask(std::function<bool(const std::string&)> accept)
    {
        const HttpRequest request = Http::Send({.m_Url = m_Server.Address("/", "https"), .m_AcceptCertificate = std::move(accept)});
        WaitUntil([&] { return request.IsDone(); });
        return request;
    }

    // Stands before m_Server, so that it is destroyed after it: the server's function uses it.
    SecureServer m_Secure;
    TestServer m_Server{[this](TestCaller& caller) { m_Secure.Serve(caller); }};
};

TEST_F(HttpsTest, AStrangersCertificateCountsOnlyForThoseWhoKnowIt)
{
    const HttpRequest usual = Ask({});
    EXPECT_TRUE(usual.IsNetworkError());
    EXPECT_EQ(usual.Status(), -1);

    const HttpRequest known = Ask([&](const std::string& certificate) { return PublicKeyOf(certificate) == m_Secure.m_Key; });
    EXPECT_EQ(known.Error(), "");
    EXPECT_EQ(known.Body(), "secret");

    EXPECT_TRUE(Ask([](const std::string&) { return false; }).IsNetworkError());
    EXPECT_TRUE(Ask({}).IsNetworkError()) << "also after somebody has accepted it";
    // An exception counts as a refusal and leaves the one line in the log.
    EXPECT_TRUE(Ask([](const std::string&) -> bool { throw std::runtime_error("unsure"); }).IsNetworkError());
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(HttpsTest, NobodyIsSentOnFromASecureServerToAnOpenOne)
{
    // Its answer would show in Body() if the request were sent on.
    TestServer open([](TestCaller& caller) { caller.Send(AnswerWith("heard by all")); });
    m_Secure.m_Status = "302 Found";
    m_Secure.m_Headers = "Location: " + open.Address() + "\r\n";
    const HttpRequest request = Ask([](const std::string&) { return true; });
    EXPECT_TRUE(request.IsNetworkError());
    EXPECT_EQ(request.Body(), "");
}
}
