#pragma once

#include "core/log/Reports.h"

#include <stdexcept>

namespace game
{
class InvalidSignatureException;

// Reports new players, and what goes wrong with saved games.
class SaveManagerTelemetry
{
public:
    enum class eEventType
    {
        MISMATCHED_HASH,
        MISMATCHED_LEGACY_HASH,
        HASH_WRITE_EXCEPTION,
        SAVE_FILE_WRITE_EXCEPTION,
        HASH_READ_EXCEPTION,
        SAVE_FILE_READ_EXCEPTION,
        MODULE_UPDATE_SUCCESS,
        MODULE_UPDATE_FAILURE,
        LEGACY_LOADING_FAILURE,
    };

    // Once in the life of an install. Every telemetry service calls them when it starts.
    static void SendFirstLaunchEvent();
    static void LogNewInstall();

    // The type is the class of the file that it is about.
    static void SendEvent(const std::string& logType, eEventType eventType, Reports::Values parameters = {});
    static void SendException(const std::string& logType, eEventType eventType, const std::exception& exception);
    // Nothing of what was saved leaves the device, nor a signature that would make a changed file count.
    static void SendException(const std::string& logType, const InvalidSignatureException& exception);
};
}
