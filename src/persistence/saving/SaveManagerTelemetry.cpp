#include "persistence/saving/SaveManagerTelemetry.h"

#include "engine/base/Enum.h"
#include "persistence/saving/SignedSaveFile.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
void SaveManagerTelemetry::SendEvent(const std::string& logType, eEventType eventType, TelemetryParameters parameters)
{
    parameters["eventType"] = NameOf(eventType);
    parameters.try_emplace("TYPE", logType);
    PemboTelemetry::LogEvent("DEBUG", parameters);
}

void SaveManagerTelemetry::SendException(const std::string& logType, eEventType eventType, const std::exception& exception)
{
    SendEvent(logType, eventType, {{"EXCEPTION", exception.what()}});
}

void SaveManagerTelemetry::SendException(const std::string& logType, const InvalidSignatureException& exception)
{
    const std::string& expected = exception.ExpectedSignature();
    SendEvent(logType, eEventType::MISMATCHED_HASH,
              {{"expectedSignature", expected.empty() ? "null" : "present"},
               {"signature", "different"},
               {"signedData", std::to_string(exception.SignedSize()) + " bytes"}});
}
}
