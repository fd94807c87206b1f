#pragma once

#include "engine/Engine.h"
#include "persistence/cloud/TableKey.h"

namespace game
{
// A value that the device's own cloud may keep too.
struct ICloudKey
{
    std::string m_KeyName;
    bool m_IsEncrypted = false;

    const std::string& KeyName() const { return m_KeyName; }
    bool IsEncrypted() const { return m_IsEncrypted; }

    ENGINE_RECORD(m_KeyName, m_IsEncrypted)
};

// Says which saved values belong to the user's account rather than to the device, and in which tables they stand there.
class CloudKeys : public Asset
{
    ENGINE_CLASS(CloudKeys, Asset)

public:
    const std::vector<TableKey>& Keys() const { return m_TableKeys; }
    const std::vector<ICloudKey>& ICloudKeys() const { return m_ICloudKeys; }
    bool IsICloudKey(std::string_view keyName) const;

private:
    std::vector<TableKey> m_TableKeys;
    std::vector<ICloudKey> m_ICloudKeys;
};
}
