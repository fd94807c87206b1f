// Feeds the JSON reader with anything, in search of a text that it cannot bear.
#include "core/json/PemboJson.h"

using game::PemboJson;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    const auto again = [](std::string_view json) { return PemboJson::jsonEncode(PemboJson::jsonDecode(json)); };
    // Whatever was read can be written, and then reads as the same. The first time, broken characters become one and the
    // same, and so may keys.
    const std::string text = again(again({reinterpret_cast<const char*>(data), size}));
    if (!PemboJson::isValidJson(text) || again(text) != text || again(PemboJson::jsonFormat(text)) != text)
        __builtin_trap();
    return 0;
}
