#include "modules/SerializableVersion.h"

#include "engine/data/NumberText.h"

namespace game
{
using namespace engine;

SerializableVersion SerializableVersion::Parse(std::string_view text)
{
    std::string found(text.substr(0, text.find_first_of("_-")));
    // The last part of several that looks like a version; a whole number is one with nothing behind its point.
    const bool hasParts = found.size() < text.size();
    for (std::size_t begin = 0; hasParts && begin <= text.size();)
    {
        const std::size_t end = std::min(text.find_first_of("_-", begin), text.size());
        const std::string_view part = text.substr(begin, end - begin);
        if (ParseWhole(part))
            found = std::string(Trim(part)) + ".0";
        else if (part.find_first_not_of("0123456789.") == part.npos)
            found = part;
        begin = end + 1;
    }
    SerializableVersion version(Version::Parse(found).value_or(Version()));
    version.m_IsDev = text.ends_with(DEV_SUFFIX);
    return version;
}
}
