#pragma once

#include "core/JSONFile.h"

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
    // Of the document that the device has; empty without one.
    const std::string& Hash() const { return m_Hash; }
    // The document with its signature.
    const std::string& Data() const { return m_Data; }
    const JSONFile& ProcessedJSONFile() const { return m_JSONFile; }
    bool IsGdprComplianceRequired() const { return m_IsGdprComplianceRequired; }

    bool DidError() const { return m_ErrorType != eRequestError::OK; }
    eRequestError ErrorType() const { return m_ErrorType; }
    const std::string& ErrorMessage() const { return m_ErrorMessage; }

private:
    friend class DataServerClient;

    void Reset();
    void SetError(eRequestError type, std::string message);
    void RequestComplete();

    std::string m_Key, m_Hash, m_Data;
    std::vector<DataServerRequestCallback> m_Callbacks;
    eRequestError m_ErrorType = eRequestError::OK;
    std::string m_ErrorMessage;
    bool m_Sent = false;
    // Nobody waits for it any more.
    bool m_IsCanceled = false;
    bool m_IsGdprComplianceRequired = true;
    bool m_WriteToDisk = false;
    JSONFile m_JSONFile;
};
}
