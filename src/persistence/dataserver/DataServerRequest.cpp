/*
 * Carries a question from one try to the next: Reset clears the marks of the last try but keeps
 * data and callbacks, and RequestComplete reads the answer and tells the callbacks.
 */
#include "persistence/dataserver/DataServerRequest.h"

#include "engine/base/Object.h"
#include "persistence/dataserver/Answer.h"

namespace game
{
DataServerRequest::DataServerRequest(std::string key, DataServerRequestCallback callback) : m_Key(std::move(key))
{
    if (callback)
        m_Callbacks.push_back(std::move(callback));
}

void DataServerRequest::Reset()
{
    m_Sent = m_IsCanceled = false;
    SetError(eRequestError::OK, "");
}

void DataServerRequest::SetError(eRequestError type, std::string message)
{
    m_ErrorType = type;
    m_ErrorMessage = std::move(message);
}

void DataServerRequest::RequestComplete()
{
    if (!DidError())
        m_JSONFile = ReadAnswer(m_Key, m_Data);
    m_IsCanceled = m_Callbacks.empty();
    // Goes through a copy, so a callback that leads to a change of m_Callbacks can't upset the
    // loop.
    for (const DataServerRequestCallback& callback : std::vector(m_Callbacks))
        engine::Guarded(nullptr, "an answer of the data server", [&] { callback(*this); });
}
}
