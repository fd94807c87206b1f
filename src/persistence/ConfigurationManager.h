#pragma once

#include "core/JSONFile.h"
#include "core/Singleton.h"

namespace game
{
// Single values that the game can be told without a new version of it: the document "Configurations".
class ConfigurationManager : public Singleton<ConfigurationManager>
{
public:
    void Initialize() override;
    bool GetBoolValue(std::string_view key, bool defaultValue) const { return m_Document.Values().GetValue(key, defaultValue); }

private:
    JSONFile m_Document;
};
}
