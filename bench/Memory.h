#pragma once

#include <cstdint>

namespace bench
{
struct sMemory
{
    std::uint64_t m_Allocations = 0, m_Bytes = 0;
};

// What `new` has given since the start, to all threads.
sMemory Allocated();
// Megabytes of the machine's memory that the program holds now, its own code and libraries left out.
double HeldMemory();
// Megabytes that have been asked for and not given back.
double MemoryInUse();
// Milliseconds for which this thread has run: a busy machine takes none of them.
double ThreadTime();
// The same with what it waits for other threads, though not for a free core.
double TimeWithWaiting();
}
