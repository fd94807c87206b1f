// Feeds the XML reader with anything. What it has read can be written, and then reads as the same.
#include "engine/data/Xml.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    try
    {
        const std::string text = ReadXml({reinterpret_cast<const char*>(data), size}).Outer();
        if (ReadXml(text).Outer() != text)
            __builtin_trap();
    }
    catch (const XmlError&)
    {
    }
    return 0;
}
