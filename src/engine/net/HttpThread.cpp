/*
 * Carries out HTTP requests side by side on one background thread, using libcurl's multi
 * interface. Add puts a request into a list under a mutex and wakes the thread; Run takes the list
 * over, gives each request a transfer with its own curl handle, lets curl work and collects what
 * has finished. While curl works it calls back into the transfer, which gathers headers and body
 * or writes a file. The finished answer is posted to the World, so the request is not ended on
 * this thread. Only the list of new requests is guarded by the mutex; the running transfers belong
 * to the thread until it has been joined.
 */
#include "engine/net/HttpThread.h"

#include "engine/data/Characters.h"
#include "engine/data/Files.h"
#include "engine/net/Network.h"
#include "engine/scene/World.h"

#include <curl/curl.h>
#include <openssl/ssl.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>

namespace engine
{
namespace
{
// A server must not fill the memory.
constexpr std::size_t LARGEST_BODY = std::size_t(256) << 20;
constexpr long MOST_REDIRECTIONS = 10;
}

// One request on its way. All but the request itself belongs to the thread.
struct HttpThread::sTransfer
{
    explicit sTransfer(const HttpRequest& request);
    ~sTransfer();

    void Prepare();
    void ListenToAnswer();
    void SetBody(const sHttpRequest& request);
    void SetHeaders(const sHttpRequest& request);
    void SetCertificateCheck();
    void Take(std::string_view data);
    void TakeHeader(std::string_view line);
    void End(CURLcode result);
    std::int64_t Status() const;
    bool IsStalled(std::int64_t moved);

    template <class T>
    void Set(CURLoption option, T value)
    {
        curl_easy_setopt(m_Curl, option, value);
    }

    HttpRequest m_Request;
    sHttpAnswer m_Answer;
    std::unique_ptr<FileWriter> m_File;
    CURL* const m_Curl = curl_easy_init();
    curl_slist* m_Headers = nullptr;
    // Curl writes details of an error here, so the buffer has to stay in place as long as the
    // handle. It stays empty when curl has none, and End then takes the general text.
    char m_Error[CURL_ERROR_SIZE] = "";
    // Bytes loaded and sent, added up at the last look. IsStalled measures the silence from the
    // moment this sum last changed.
    std::int64_t m_Moved = 0;
    std::chrono::steady_clock::time_point m_MovedAt = std::chrono::steady_clock::now();
};

HttpThread::sTransfer::sTransfer(const HttpRequest& request) : m_Request(request) { Prepare(); }

// The handle goes first: curl doesn't copy the header list but keeps pointing to it.
HttpThread::sTransfer::~sTransfer()
{
    curl_easy_cleanup(m_Curl);
    curl_slist_free_all(m_Headers);
}

void HttpThread::sTransfer::Prepare()
{
    const sHttpRequest& request = m_Request.m_State->m_Request;
    Set(CURLOPT_URL, request.m_Url.c_str());
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_ERRORBUFFER, m_Error);
    // Otherwise curl may use signals for its time limits, which doesn't go together with several
    // threads.
    Set(CURLOPT_NOSIGNAL, 1L);
    // The system can take long to find a host. Whoever leaves doesn't wait for that.
    Set(CURLOPT_QUICK_EXIT, 1L);
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    // What was asked for in secret is not answered in the open.
    Set(CURLOPT_REDIR_PROTOCOLS_STR, ToLower(request.m_Url).starts_with("https:") ? "https" : "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, MOST_REDIRECTIONS);
    // Seconds become whole milliseconds: 2.5 gives 2500. Curl takes 0 as its own default, not as
    // no time at all.
    Set(CURLOPT_CONNECTTIMEOUT_MS, long(request.m_ConnectTimeout * 1000));
    // Also a redirection must not lead out of a run that stays on its machine.
    Set(CURLOPT_OPENSOCKETDATA, this);
    // Curl calls this with the address it has found, so the check doesn't depend on what the host
    // is called. CURL_SOCKET_BAD makes the connection fail. The plus turns the lambda into a plain
    // function pointer, which a C function with open arguments needs.
    Set(
        CURLOPT_OPENSOCKETFUNCTION,
        +[](sTransfer* self, curlsocktype, curl_sockaddr* address) -> curl_socket_t
        {
            if (!self->m_Request.m_State->m_MayLeave && !IsOwnAddress(address->addr))
                return CURL_SOCKET_BAD;
            return socket(address->family, address->socktype | SOCK_CLOEXEC, address->protocol);
        });

    ListenToAnswer();
    SetBody(request);
    SetHeaders(request);
    if (request.m_AcceptCertificate)
        SetCertificateCheck();
}

void HttpThread::sTransfer::ListenToAnswer()
{
    Set(CURLOPT_WRITEDATA, this);
    // No exception may pass through curl's C code, so its text is kept as the failure. Returning
    // another count than was given makes curl break off, and End then prefers the kept text to
    // curl's.
    Set(
        CURLOPT_WRITEFUNCTION,
        +[](char* data, std::size_t size, std::size_t count, sTransfer* self) -> std::size_t
        {
            try
            {
                self->Take({data, size * count});
                return size * count;
            }
            catch (const std::exception& error)
            {
                self->m_Answer.m_Failure = error.what();
                return 0;
            }
        });
    Set(CURLOPT_HEADERDATA, this);
    Set(
        CURLOPT_HEADERFUNCTION,
        +[](char* data, std::size_t size, std::size_t count, sTransfer* self)
        {
            self->TakeHeader({data, size * count});
            return size * count;
        });
    // Curl calls the progress function only when this is 0, and the check for a stalled server
    // hangs on it.
    Set(CURLOPT_NOPROGRESS, 0L);
    Set(CURLOPT_XFERINFODATA, this);
    // The answer's size goes before the body's as soon as it is known. With 50 of 200 bytes sent
    // and no size to load, the progress is 0.25; with neither size known it stays as it was.
    // Returning 1 makes curl give up the transfer.
    Set(
        CURLOPT_XFERINFOFUNCTION,
        +[](sTransfer* self, curl_off_t toLoad, curl_off_t loaded, curl_off_t toSend, curl_off_t sent)
        {
            if (toLoad > 0)
                self->m_Request.SetProgress(float(loaded) / float(toLoad));
            else if (toSend > 0)
                self->m_Request.SetProgress(float(sent) / float(toSend));
            return int(self->IsStalled(loaded + sent));
        });
}

void HttpThread::sTransfer::SetBody(const sHttpRequest& request)
{
    if (request.m_Method == "GET")
        return;
    // The size is given because a body may contain zero bytes. Curl doesn't copy the data, so the
    // request's own string must stay unchanged until the transfer ends. These options make it a
    // POST; for another method, such as PUT, only the name is replaced.
    Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.m_Body.size()));
    Set(CURLOPT_POSTFIELDS, request.m_Body.data());
    if (request.m_Method != "POST")
        Set(CURLOPT_CUSTOMREQUEST, request.m_Method.c_str());
}

void HttpThread::sTransfer::SetHeaders(const sHttpRequest& request)
{
    // Without this it would ask first whether a larger body is welcome, which many servers never answer.
    m_Headers = curl_slist_append(nullptr, "Expect:");
    // The list copies each string, so the temporary one may go at once.
    for (const auto& [name, value] : request.m_Headers)
        m_Headers = curl_slist_append(m_Headers, (name + ": " + value).c_str());
    Set(CURLOPT_HTTPHEADER, m_Headers);
}

// Puts the caller's function in the place of OpenSSL's own check of the certificate chain, and
// switches off the comparison of the host name. It relies on curl working with OpenSSL, because
// the context is taken as an SSL_CTX.
void HttpThread::sTransfer::SetCertificateCheck()
{
    Set(CURLOPT_SSL_VERIFYHOST, 0L);
    // Others must not get a connection that was let through by this check alone.
    Set(CURLOPT_FRESH_CONNECT, 1L);
    Set(CURLOPT_FORBID_REUSE, 1L);
    // A resumed session shows no certificate again, so the check would not be asked.
    Set(CURLOPT_SSL_SESSIONID_CACHE, 0L);
    Set(CURLOPT_SSL_CTX_DATA, this);
    Set(
        CURLOPT_SSL_CTX_FUNCTION,
        +[](CURL*, void* context, void* self)
        {
            const auto check = [](X509_STORE_CTX* store, void* transfer) -> int
            {
                unsigned char* bytes = nullptr;
                // Without a buffer of ours, OpenSSL allocates one for the DER bytes, which must be
                // given back with its own function. On failure the size is negative, and the check
                // gets an empty string.
                const int size = i2d_X509(X509_STORE_CTX_get0_cert(store), &bytes);
                const std::string certificate(reinterpret_cast<char*>(bytes), std::size_t(std::max(size, 0)));
                OPENSSL_free(bytes);
                // Only a check that runs through and says yes changes this, so one that throws
                // refuses the certificate.
                bool isGood = false;
                Guarded(nullptr, "certificate check",
                        [&] { isGood = static_cast<sTransfer*>(transfer)->m_Request.m_State->m_Request.m_AcceptCertificate(certificate); });
                X509_STORE_CTX_set_error(store, isGood ? X509_V_OK : X509_V_ERR_APPLICATION_VERIFICATION);
                return isGood;
            };
            SSL_CTX_set_cert_verify_callback(static_cast<SSL_CTX*>(context), check, self);
            return CURLE_OK;
        });
}

std::int64_t HttpThread::sTransfer::Status() const
{
    // Curl says 0 as long as no answer has come, for instance when the host wasn't reached.
    // Callers see -1 then.
    long status = 0;
    curl_easy_getinfo(m_Curl, CURLINFO_RESPONSE_CODE, &status);
    return status ? status : -1;
}

// Asked about once a second. The time until the connection stands doesn't count.
bool HttpThread::sTransfer::IsStalled(std::int64_t moved)
{
    const auto now = std::chrono::steady_clock::now();
    curl_off_t connected = 0;
    curl_easy_getinfo(m_Curl, CURLINFO_CONNECT_TIME_T, &connected);
    // The new sum is stored in any case. While there is no connection the clock starts again at
    // each look; afterwards only moving bytes, in either direction, set it back. With a limit of
    // 20 seconds, a sum that stays at 5000 that long ends the transfer.
    if (std::exchange(m_Moved, moved) != moved || connected == 0)
        m_MovedAt = now;
    if (now - m_MovedAt < std::chrono::duration<float>(m_Request.m_State->m_Request.m_StallTimeout))
        return false;
    // Noted before giving up, since curl itself would only report that a callback broke off.
    m_Answer.m_Failure = "the server has fallen silent";
    return true;
}

void HttpThread::sTransfer::Take(std::string_view data)
{
    // Counts all that comes in, whether it goes to the file or into the body.
    m_Request.m_State->m_Received += data.size();
    // What an error has to say is no file.
    if (const auto& file = m_Request.m_State->m_Request.m_File; !file.empty() && Status() < 400)
    {
        // Opened with the first data, when the status is already known, so an error answer never
        // opens the file.
        if (!m_File)
            m_File = std::make_unique<FileWriter>(file);
        m_File->Write(data);
        return;
    }
    // Checked before adding, so the body never exceeds 268435456 bytes. The write callback catches
    // the exception. What goes to a file has no such limit.
    if (m_Answer.m_Body.size() + data.size() > LARGEST_BODY)
        throw std::length_error("the answer is too large");
    m_Answer.m_Body += data;
}

void HttpThread::sTransfer::TakeHeader(std::string_view line)
{
    // After a redirection another answer begins.
    if (line.starts_with("HTTP/"))
        m_Answer.m_Headers.clear();
    const auto colon = line.find(':');
    if (colon == line.npos)
        return;
    m_Answer.m_Headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
}

void HttpThread::sTransfer::End(CURLcode result)
{
    m_Answer.m_Status = Status();
    // The first reason known stands: our own text, then curl's details, then its general words for
    // the code.
    if (result != CURLE_OK && m_Answer.m_Failure.empty())
        m_Answer.m_Failure = *m_Error ? m_Error : curl_easy_strerror(result);
    if (const auto& file = m_Request.m_State->m_Request.m_File; m_Answer.m_Failure.empty() && !file.empty() && m_Answer.m_Status < 400)
        try
        {
            // An empty answer is a file too.
            if (!m_File)
                m_File = std::make_unique<FileWriter>(file);
            m_File->Finish();
        }
        catch (const FileError& error)
        {
            m_Answer.m_Failure = error.what();
        }
    // The writer goes before the answer is posted, so nobody hears of the end while it still
    // exists. After a failure it goes without Finish.
    m_File.reset();
    // The request is captured as a copy because the transfer is destroyed right after this. The
    // answer is moved out, so End may run only once for a transfer.
    World::Current().Post([request = m_Request, answer = std::move(m_Answer)]() mutable { request.End(std::move(answer)); });
}

HttpThread::HttpThread()
{
    // Curl's global part is set up once for the process and kept for later objects of this class;
    // being static, its result is remembered too.
    static const CURLcode s_Begun = curl_global_init(CURL_GLOBAL_DEFAULT);
    m_Transfers = s_Begun == CURLE_OK ? curl_multi_init() : nullptr;
    if (!m_Transfers)
        throw std::runtime_error("requests to servers are not available");
    m_Thread = std::jthread([this](const std::stop_token& stop) { Run(stop); });
}

HttpThread::~HttpThread()
{
    // The order matters. Without Wake the thread could sit in its poll for up to a second, and
    // only after the join may the transfers be touched here. Handles leave the multi handle before
    // they are destroyed, and that one goes last. Requests still on their way get no End.
    m_Thread.request_stop();
    Wake();
    m_Thread.join();
    for (const auto& transfer : m_Running)
        curl_multi_remove_handle(m_Transfers, transfer->m_Curl);
    m_Running.clear();
    curl_multi_cleanup(m_Transfers);
}

void HttpThread::Add(const HttpRequest& request)
{
    {
        const std::lock_guard lock(m_Mutex);
        m_New.push_back(request);
    }
    Wake();
}

// May be called from another thread while curl polls. A wake that comes before the poll is
// remembered and ends it at once, so a request added just after the list was taken doesn't wait.
void HttpThread::Wake() { curl_multi_wakeup(m_Transfers); }

void HttpThread::Run(const std::stop_token& stop)
{
    while (!stop.stop_requested())
    {
        // Swapped out so that the lock is held only for a moment, and Add never waits while
        // requests are prepared.
        std::vector<HttpRequest> added;
        {
            const std::lock_guard lock(m_Mutex);
            added.swap(m_New);
        }
        for (const HttpRequest& request : added)
            Begin(request);
        int running = 0;
        // Does what can be done without waiting; the callbacks of the transfers run in here, on
        // this thread.
        curl_multi_perform(m_Transfers, &running);
        EndFinished();
        // It returns as soon as there is something to do; the time is only an upper limit.
        curl_multi_poll(m_Transfers, nullptr, 0, 1000, nullptr);
    }
}

void HttpThread::Begin(const HttpRequest& request)
{
    // Held by pointer because curl keeps the transfer's address for its callbacks, and it must not
    // change when the vector grows.
    auto& transfer = m_Running.emplace_back(std::make_unique<sTransfer>(request));
    curl_multi_add_handle(m_Transfers, transfer->m_Curl);
}

void HttpThread::EndFinished()
{
    int left = 0;
    while (const CURLMsg* const message = curl_multi_info_read(m_Transfers, &left))
    {
        // The message goes with the transfer.
        const CURLcode result = message->data.result;
        const auto ended = std::find_if(m_Running.begin(), m_Running.end(),
                                        [&](const auto& transfer) { return transfer->m_Curl == message->easy_handle; });
        // The easy handle outlives its removal, so End can still ask it for the status. Erasing
        // comes last, as it destroys the transfer.
        curl_multi_remove_handle(m_Transfers, (*ended)->m_Curl);
        (*ended)->End(result);
        m_Running.erase(ended);
    }
}
}
