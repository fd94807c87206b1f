/*
 * Holds the table of readers and the entry points that libFuzzer calls. Readers register by name
 * while static objects are built, the environment variable READER picks one before the first
 * input, and each input then goes to that one alone.
 */
#include "tests/fuzz/Fuzz.h"

#include "engine/base/Log.h"
#include "engine/scene/World.h"

#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <map>
#include <string>

static auto& Readers()
{
    // Local to the function, so it exists when a Reader in another file registers, whatever order
    // the static objects are built in.
    static std::map<std::string, void (*)(std::string_view)> s_Readers;
    return s_Readers;
}
static void (*s_Feed)(std::string_view);

Reader::Reader(const char* name, void (*feed)(std::string_view)) { Readers()[name] = feed; }

std::filesystem::path FileWith(std::string_view bytes, const char* name)
{
    // In memory, since there are thousands a second.
    static const std::filesystem::path s_Folder = "/dev/shm/fuzz" + std::to_string(getpid());
    std::filesystem::create_directories(s_Folder);
    // The stream is a temporary, so the file is closed and complete before its path is returned.
    // The next call with this name overwrites it.
    std::ofstream(s_Folder / name, std::ios::binary) << bytes;
    return s_Folder / name;
}

extern "C" int LLVMFuzzerInitialize(int*, char***)
{
    const char* const name = std::getenv("READER");
    const auto found = Readers().find(name ? name : "");
    if (found == Readers().end())
    {
        std::fprintf(stderr, "READER names one of:");
        for (const auto& reader : Readers())
            std::fprintf(stderr, " %s", reader.first.c_str());
        std::fprintf(stderr, "\n");
        std::exit(2);
    }
    s_Feed = found->second;
    // Refusals are no news.
    engine::g_LogListener = [](engine::eLog, const std::string&) {};
    new engine::World();
    // What the run keeps may not outlive what it is made of.
    std::atexit(engine::EndRun);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    // A view of the fuzzer's own bytes, without a copy and without a closing zero.
    s_Feed({reinterpret_cast<const char*>(data), size});
    return 0;
}
