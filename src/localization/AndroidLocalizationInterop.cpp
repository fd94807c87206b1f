/*
 * Passes each question on to one Java class by the name of a function. Only the currency code
 * catches a DeviceError here; one from the other two reaches the caller.
 */
#include "localization/AndroidLocalizationInterop.h"

#include "core/log/Depembo.h"
#include "engine/device/DeviceCalls.h"
#include "localization/StoreLocalization.h"

namespace game
{
namespace
{
constexpr std::string_view JAVA_CLASS_NAME = "com.PemboIAP.PurchasingExtensions";

std::string Ask(std::string_view function) { return DeviceCalls::Call(JAVA_CLASS_NAME, function).Get<std::string>().value_or(""); }
}

std::string AndroidLocalizationInterop::GetCountryCode() { return Ask("GetCountryCode"); }

std::string AndroidLocalizationInterop::GetCurrencyCode()
{
    const std::string unknown(StoreLocalization::UNKNOWN_CURRENCY_CODE);
    // No answer comes from Ask as an empty string, a failed call as a DeviceError. Both end as the
    // unknown code, but the second is logged.
    try
    {
        const std::string code = Ask("GetCurrencyCode");
        return code.empty() ? unknown : code;
    }
    catch (const DeviceError& error)
    {
        Depembo::LogException(error);
        return unknown;
    }
}

std::string AndroidLocalizationInterop::FormatCurrencyString(double value)
{
    return DeviceCalls::Ask<std::string>(JAVA_CLASS_NAME, "FormatCurrencyString", {value});
}
}
