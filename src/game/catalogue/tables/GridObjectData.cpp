/*
 * Hands out by reference one record, read from the packaged document at PATH and shared by its
 * callers.
 */
#include "game/catalogue/tables/GridObjectData.h"

#include "core/json/PackagedRecord.h"
#include "engine/base/PerRun.h"

namespace game::Global
{
const GridObjectData& GridObjectData::Get()
{
    static PerRun<GridObjectData> s_Data([] { return ReadPackaged<GridObjectData>(PATH, "the collection shows no stunts"); });
    return *s_Data;
}
}
