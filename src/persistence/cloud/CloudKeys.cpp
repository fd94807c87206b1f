/*
 * Looks through the device cloud's list for a key with exactly the given name.
 */
#include "persistence/cloud/CloudKeys.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(CloudKeys, m_TableKeys, m_ICloudKeys)

bool CloudKeys::IsICloudKey(std::string_view keyName) const
{
    return std::ranges::find(m_ICloudKeys, keyName, &ICloudKey::m_KeyName) != m_ICloudKeys.end();
}
}
