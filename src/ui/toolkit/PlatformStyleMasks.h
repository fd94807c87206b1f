#pragma once

#include "core/files/PlatformDirectoryResolver.h"
#include "ui/toolkit/PUIStyleResource.h"

#include <map>

namespace game
{
struct PlatformUtility
{
    // Where the game runs. The editor shows what a phone would.
    static RuntimePlatform GetTargetPlatform(RuntimePlatform running = RuntimePlatform::ANDROID)
    {
        return running == RuntimePlatform::MACOS_EDITOR ? RuntimePlatform::ANDROID : running;
    }
};

struct PlatformStyleMaskPair
{
    RuntimePlatform m_Key = RuntimePlatform::ANDROID;
    PUIStyleResource::eStyleMask m_Value = PUIStyleResource::eStyleMask::NONE;
    ENGINE_RECORD(m_Key, m_Value)
};

// What a style may change of a widget, where that differs from platform to platform.
class PlatformStyleMaskDictionary
{
public:
    // That of the platform, else the usual one.
    PUIStyleResource::eStyleMask Find(PUIStyleResource::eStyleMask usual) const;

    void OnFieldsSet();

private:
    std::map<RuntimePlatform, PUIStyleResource::eStyleMask> m_Masks;
    std::vector<PlatformStyleMaskPair> m_KeyValuePairList;

public:
    ENGINE_RECORD(m_KeyValuePairList)
};
}
