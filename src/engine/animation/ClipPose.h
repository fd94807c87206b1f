#pragma once

#include "engine/animation/AnimationClip.h"

namespace engine
{
// A clip that has found on an object what it changes there.
class ClipPose
{
public:
    ClipPose() = default;
    // What it does not find is left out, with a warning.
    ClipPose(Ref<SceneObject> object, Ref<AnimationClip> clip);

    // Sets everything to a time of the clip: wholly, or blended so far into what is there.
    void Apply(float time, float weight = 1) const;

private:
    enum class eKind
    {
        POSITION,
        ANGLES,
        SCALE,
        ACTIVE,
        NUMBER,
        WHOLE_NUMBER,
        SWITCH,
    };
    struct sChannel
    {
        // The object, or the component that stores the field.
        Ref<Object> m_Owner;
        eKind m_Kind;
        std::size_t m_Curve;
        // Of a vector.
        int m_Part = 0;
        void* m_Field = nullptr;
    };
    struct sPictures
    {
        Ref<SpriteRenderer> m_Renderer;
        std::size_t m_Track;
    };

    static std::optional<sChannel> Find(Ref<SceneObject> object, std::string_view value);
    static std::optional<sChannel> FindField(Ref<SceneObject> object, std::string_view type, std::string_view field, std::string_view part);
    static void Set(const sChannel& channel, float value, float weight);

    Ref<AnimationClip> m_Clip;
    std::vector<sChannel> m_Channels;
    std::vector<sPictures> m_Pictures;
};
}
