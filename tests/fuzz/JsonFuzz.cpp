// Feeds the JSON reader with anything, in search of a text that it cannot bear.
#include "core/json/PemboJson.h"
#include "tests/fuzz/Fuzz.h"

using game::PemboJson;

static const Reader s_Json("Json",
                           [](std::string_view bytes)
                           {
                               const auto again = [](std::string_view json) { return PemboJson::jsonEncode(PemboJson::jsonDecode(json)); };
                               // Whatever was read can be written, and then reads as the same. The first time, broken characters become one
                               // and the same, and so may keys.
                               const std::string text = again(again(bytes));
                               if (!PemboJson::isValidJson(text) || again(text) != text || again(PemboJson::jsonFormat(text)) != text)
                                   __builtin_trap();
                           });
