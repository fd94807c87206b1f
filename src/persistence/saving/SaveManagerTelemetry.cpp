#include "persistence/saving/SaveManagerTelemetry.h"

#include "core/extensions/StringExtensions.h"
#include "engine/base/Enum.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Dates.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/SignedSaveFile.h"
#include "persistence/time/ValidatedTime.h"

namespace game
{
namespace
{
constexpr const char* FIRST_LAUNCH_EVENT = "FirstLaunch";
constexpr const char* NEW_INSTALL_KEY = "PemboNewInstall";

std::string Today() { return DateText(ValidatedTime::UtcTime(), "dd/MM/yyyy"); }
}

void SaveManagerTelemetry::SendFirstLaunchEvent()
{
    if (SaveManager::IsInstanceNull())
        return;
    const Ref<SaveManager> saves = SaveManager::Instance();
    if (!saves->IsFirstLaunch() || saves->ContainsKey(FIRST_LAUNCH_EVENT))
        return;
    // First, since a service that starts with this event asks again.
    saves->Save(FIRST_LAUNCH_EVENT, false);
    Reports::LogEvent(FIRST_LAUNCH_EVENT, {{"FIRST_LAUNCH_DATE", Today()}});
}

void SaveManagerTelemetry::LogNewInstall()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    if (saves->ContainsKey(NEW_INSTALL_KEY))
        return;
    // Only a configuration can say that it was installed before.
    if (!saves->Load(NEW_INSTALL_KEY, true))
        return Reports::LogEvent("ReInstall", {{"REINSTALL_DATE", Today()}});
    saves->Save(NEW_INSTALL_KEY, false);
    saves->SyncCloudService();
    Reports::LogEvent("NewInstall", {{"NEW_INSTALL_DATE", Today()}});
}

void SaveManagerTelemetry::SendEvent(const std::string& logType, eEventType eventType, Reports::Values parameters)
{
    parameters["eventType"] = NameOf(eventType);
    parameters.try_emplace("TYPE", logType);
    // Saving goes on, whatever happens to the report.
    Guarded(nullptr, "telemetry", [&] { Reports::LogEvent("DEBUG", parameters); });
}

void SaveManagerTelemetry::SendException(const std::string& logType, eEventType eventType, const std::exception& exception)
{
    // The folder is called after who has logged in, and so are those around it, of which one may be missing.
    std::string text = exception.what();
    for (std::filesystem::path folder = DataRoot(); folder.has_relative_path(); folder = folder.parent_path())
        text = ReplaceAll(text, folder.string(), "");
    SendEvent(logType, eventType, {{"EXCEPTION", text}});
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
