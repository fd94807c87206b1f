#pragma once

#include "ui/widgets/sprites/PemboSpriteAtlasData.h"

namespace game
{
struct PemboSpriteAnimationFrame
{
    Ref<PemboSpriteAtlasData> m_SpriteAtlas;
    std::string m_SpriteName;
    // Whoever plays the clip is told when it comes to this frame, with these values.
    bool m_TriggerEvent = false;
    std::string m_EventInfo;
    int m_EventInt = 0;
    float m_EventFloat = 0;
    ENGINE_RECORD(m_SpriteAtlas, m_SpriteName, m_TriggerEvent, m_EventInfo, m_EventInt, m_EventFloat)
};

struct PemboSpriteAnimationClip
{
    // How it goes on at its end.
    enum class eWrapMode
    {
        LOOP,
        ONCE,
        // There and back again, for ever or once.
        PING_PONG,
        PING_PONG_ONCE,
        // Shows its first frame only.
        SINGLE,
    };

    std::string m_ClipName;
    std::vector<PemboSpriteAnimationFrame> m_ClipFrames;
    float m_FPS = 24;
    eWrapMode m_WrapMode = eWrapMode::LOOP;
    ENGINE_RECORD(m_ClipName, m_ClipFrames, m_FPS, m_WrapMode)

    float ClipLength() const { return float(m_ClipFrames.size()) / m_FPS; }
};

// What an animated sprite can play.
class PemboSpriteAnimationData : public Component
{
    ENGINE_CLASS(PemboSpriteAnimationData, Component)

public:
    const std::vector<PemboSpriteAnimationClip>& AnimationClips() const { return m_AnimationClips; }
    // -1 when there is none of this name.
    int GetClipIdByName(std::string_view name) const;

private:
    std::vector<PemboSpriteAnimationClip> m_AnimationClips;
};
}
