#pragma once

#include "engine/base/Curve.h"
#include "engine/render/SpriteRenderer.h"

namespace engine
{
// What a curve changes: an object by its path below the animated one, and there
//     position.x   angles.y   scale.z   active          of the object itself, locally
//     Lamp.m_Strength   ColorAnimation.m_Color.r        a stored field of a component, or a part of one
// No setter of a field runs: what is laid out only when one does, such as a text or a rectangle, stays as it was.
struct sClipCurve
{
    std::string m_Object, m_Value;
    Curve m_Curve;
    ENGINE_RECORD(m_Object, m_Value, m_Curve)
};

struct sClipFrame
{
    float m_Time = 0;
    sSprite m_Sprite;
    ENGINE_RECORD(m_Time, m_Sprite)
};

// Pictures that a sprite renderer shows one after another.
struct sClipSprites
{
    std::string m_Object;
    std::vector<sClipFrame> m_Frames;
    ENGINE_RECORD(m_Object, m_Frames)
};

// Calls a function by name on the components of the animated object: with the number when it takes one, else with the text.
struct sClipEvent
{
    float m_Time = 0;
    std::string m_Function, m_Text;
    float m_Number = 0;
    ENGINE_RECORD(m_Time, m_Function, m_Text, m_Number)
};

// A movement that was drawn by hand, such as a waving flag: curves, pictures and calls over some seconds. A `.clip` file.
class AnimationClip : public Asset
{
    ENGINE_CLASS(AnimationClip, Asset)

public:
    static Held<AnimationClip> Make(std::string name, std::vector<sClipCurve> curves, float length = 0, bool isLooping = false);

    // In seconds: as given, or until the last thing in it.
    float Length() const;
    bool IsLooping() const { return m_IsLooping; }

    const std::vector<sClipCurve>& Curves() const { return m_Curves; }
    const std::vector<sClipSprites>& Sprites() const { return m_Sprites; }
    // In the order of their times, none of which lies outside the clip.
    const std::vector<sClipEvent>& Events();
    void AddEvent(sClipEvent event);

private:
    float m_Length = 0;
    bool m_IsLooping = false;
    std::vector<sClipCurve> m_Curves;
    std::vector<sClipSprites> m_Sprites;
    std::vector<sClipEvent> m_Events;
    bool m_AreEventsSorted = false;
};
}
