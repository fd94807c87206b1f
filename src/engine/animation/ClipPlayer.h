#pragma once

#include "engine/animation/Animated.h"
#include "engine/animation/ClipRun.h"

namespace engine
{
enum class eWrap
{
    // As the clip says.
    DEFAULT,
    ONCE,
    LOOP,
};

// Plays clips by name on its object and what hangs below it, one at a time.
class ClipPlayer : public Animated
{
    ENGINE_CLASS(ClipPlayer, Animated)

public:
    // The first clip, or the one of this name, from its beginning. False when there is none.
    bool Play();
    bool Play(std::string_view clip);
    // Everything stays as it is at this moment.
    void Stop();
    bool IsPlaying() const { return m_IsPlaying; }
    bool IsPlaying(std::string_view clip) const;

    // 0 for a clip that it does not have.
    float Length(std::string_view clip) const;
    // Below 0 it runs backwards, from its end.
    float Speed(std::string_view clip) const;
    void SetSpeed(std::string_view clip, float speed);
    // Of the clip that is being played, in seconds.
    float Time() const { return m_IsPlaying ? m_Run.Time() : 0; }

    Ref<AnimationClip> Find(std::string_view clip) const;
    // One of the same name is replaced.
    void AddClip(Held<AnimationClip> clip);

protected:
    void OnEnable() override;
    void Animate(float seconds) override;

private:
    std::vector<Held<AnimationClip>> m_Clips;
    bool m_PlaysAutomatically = true;
    eWrap m_Wrap = eWrap::DEFAULT;

    ClipRun m_Run;
    bool m_IsPlaying = false;
    bool m_HasBegun = false;
    // Another number for each clip that is started or stopped.
    int m_Serial = 0;
    std::map<std::string, float, std::less<>> m_Speeds;
};
}
