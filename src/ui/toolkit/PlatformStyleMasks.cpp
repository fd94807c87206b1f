#include "ui/toolkit/PlatformStyleMasks.h"

namespace game
{
// A second one for a platform is kept under its number plus its place in the list.
void PlatformStyleMaskDictionary::OnFieldsSet()
{
    m_Masks.clear();
    for (std::size_t i = 0; i < m_KeyValuePairList.size(); ++i)
    {
        const PlatformStyleMaskPair& pair = m_KeyValuePairList[i];
        const bool isTaken = m_Masks.contains(pair.m_Key);
        m_Masks[isTaken ? RuntimePlatform(int(pair.m_Key) + int(i)) : pair.m_Key] = pair.m_Value;
    }
}

PUIStyleResource::eStyleMask PlatformStyleMaskDictionary::Find(PUIStyleResource::eStyleMask usual) const
{
    const auto found = m_Masks.find(PlatformUtility::GetTargetPlatform());
    return found == m_Masks.end() ? usual : found->second;
}
}
