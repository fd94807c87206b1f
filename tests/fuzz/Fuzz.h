#pragma once

#include <filesystem>
#include <string_view>

// A reader of what comes from outside, which is fed with anything by `tests/fuzz/run`. It may refuse all it wants, but must not
// crash, run without end or ask for more memory than there is.
struct Reader
{
    Reader(const char* name, void (*feed)(std::string_view bytes));
};

// For readers that take files: one with these bytes.
std::filesystem::path FileWith(std::string_view bytes, const char* name = "input");
