#pragma once

#include "engine/resources/Asset.h"

namespace engine
{
// A packaged text, whatever it says: .txt, .json, .xml or .csv.
class TextAsset : public Asset
{
    ENGINE_CLASS(TextAsset, Asset)

public:
    const std::string& Text() const { return m_Text; }

private:
    static Held<TextAsset> Read(const class ResourceFile& file);
    static const bool s_IsRegistered;

    std::string m_Text;
};
}
