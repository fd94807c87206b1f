/*
 * Renames a file by adding the UTC time, to the second, and ".refused" behind its whole name,
 * extension included.
 */
#include "core/files/PutAside.h"

#include "engine/Engine.h"
#include "engine/data/Dates.h"
#include "engine/data/Files.h"

namespace game
{
std::filesystem::path PutAside(const std::filesystem::path& file)
{
    const std::filesystem::path aside = file.string() + DateText(UtcNow(), ".yyyyMMdd-HHmmss") + ".refused";
    MoveFile(file, aside);
    return aside;
}
}
