#include "bench/Memory.h"

#include <fcntl.h>
#include <malloc.h>
#include <unistd.h>

#include <array>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <fstream>
#include <new>
#include <string>

namespace
{
std::atomic<std::uint64_t> s_Allocations, s_Bytes;
}

// The other forms of `new` and `delete` lead here. Those for data that wants more than usual alignment are rare and don't count.
void* operator new(std::size_t size)
{
    s_Allocations.fetch_add(1, std::memory_order_relaxed);
    s_Bytes.fetch_add(size, std::memory_order_relaxed);
    if (void* const memory = std::malloc(size ? size : 1))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace bench
{
sMemory Allocated() { return {s_Allocations, s_Bytes}; }

double HeldMemory()
{
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (double size = 0; word == "RssAnon:" && status >> size)
            return size / 1000;
    return 0;
}

double MemoryInUse()
{
    const auto memory = mallinfo2();
    return double(memory.uordblks + memory.hblkhd) / 1e6;
}

double ThreadTime()
{
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

double TimeWithWaiting()
{
    const double now = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
    // Without memory of its own, which is counted, too.
    static const int s_File = open("/proc/thread-self/schedstat", O_RDONLY);
    std::array<char, 100> text{};
    // Nanoseconds that it has worked, and those that it was ready to and found no core.
    unsigned long long worked = 0, queued = 0;
    if (pread(s_File, text.data(), text.size() - 1, 0) > 0)
        std::sscanf(text.data(), "%llu %llu", &worked, &queued);
    return now - double(queued) / 1e6;
}
}
