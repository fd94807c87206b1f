/*
 * Asks a Java class on the device for the language and for the text of a price. If the language
 * can't be had, the error is logged and an empty tag is parsed instead, so the caller must be
 * ready for a missing locale.
 */
#include "localization/AndroidInterop.h"

#include "core/log/Depembo.h"
#include "engine/device/DeviceCalls.h"

namespace game
{
namespace
{
constexpr std::string_view JAVA_CLASS_NAME = "com.Pembo.Localization.Localization";

// Devices may still name these languages by the codes that they had before 1989.
constexpr std::pair<std::string_view, std::string_view> LANGUAGE_CODE_SUBSTITUTIONS[]{{"in-", "id-"}, {"iw-", "he-"}, {"ji-", "yi-"}};
}

std::optional<Locale> AndroidInterop::CurrentLocale() const
{
    std::string tag;
    try
    {
        tag = DeviceCalls::Call(JAVA_CLASS_NAME, "getLocaleID").Get<std::string>().value_or("");
    }
    catch (const DeviceError& error)
    {
        // The game still has a default language.
        Depembo::LogException(error);
    }
    // "iw-IL" becomes "he-IL". The hyphen belongs to the match, so longer codes that merely begin
    // with the same letters stay as they are.
    for (const auto& [old, current] : LANGUAGE_CODE_SUBSTITUTIONS)
        if (tag.starts_with(old))
            tag.replace(0, old.size(), current);
    return Locale::Parse(tag);
}

std::string AndroidInterop::FormatCurrency(const Locale& locale, double value) const
{
    return DeviceCalls::Ask<std::string>(JAVA_CLASS_NAME, "formatCurrency", {locale.ID(), value});
}
}
