#pragma once

#include "core/json/JSONFile.h"

#include <functional>

namespace game
{
// One configuration that is asked for by its key. It can end more than once: first with an error, and with the document when
// a later try succeeds.
class DataServerRequest
{
public:
    enum class eRequestError
    {
        // No answer in time.
        UNKNOWN = -1,
        OK,
        NO_INTERNET,
        // The key was being asked for already.
        DUPLICATE,
        // The server refuses this key.
        INVALID,
        SERVER_ERROR,
        // Not signed by the server.
        VERIFICATION_ERROR,
    };
    using DataServerRequestCallback = std::function<void(const DataServerRequest&)>;

    explicit DataServerRequest(std::string key, DataServerRequestCallback callback = {});

    const std::string& Key() const { return m_Key; }
    // The answer.
    const JSONFile& ProcessedJSONFile() const { return m_JSONFile; }

    bool DidError() const { return m_ErrorType != eRequestError::OK; }
    eRequestError ErrorType() const { return m_ErrorType; }
    const std::string& ErrorMessage() const { return m_ErrorMessage; }

private:
    friend class DataServerClient;

    void Reset();
    void SetError(eRequestError type, std::string message);
    void RequestComplete();

    std::string m_Key;
    // The document with its signature: first the one that the device has, whose hash tells the server, then the answer.
    std::string m_Data, m_Hash;
    std::vector<DataServerRequestCallback> m_Callbacks;
    eRequestError m_ErrorType = eRequestError::OK;
    std::string m_ErrorMessage;
    bool m_Sent = false;
    // Nobody waits for it any more.
    bool m_IsCanceled = false;
    JSONFile m_JSONFile;
};
}
