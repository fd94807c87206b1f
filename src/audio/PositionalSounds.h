#pragma once

#include "audio/AudioClips.h"
#include "audio/AudioSourceHandler.h"
#include "audio/LoopingSFX.h"
#include "audio/LoopingSFX3DHandler.h"

namespace game
{
class AudioManager;

// Sounds that come from a place in the world: a train that meets a bumper, a humming rail. Each is heard from a spot or from a
// moving object. It belongs to a component, and is found again by that and its name; there may be several of the same name. While
// effects are muted, new ones are dropped; what is started in a pause begins after it, but of single ones only the last.
class PositionalSounds
{
public:
    explicit PositionalSounds(AudioManager& manager) : m_Manager(manager) {}

    void Play3DSFXAtPosition(Ref<Component> owner, Vector3 position, Ref<AudioClip> clip, const AudioSourceData& settings = {});
    void Play3DSFXAtPosition(Ref<Component> owner, Vector3 position, std::string_view clipName, const AudioSourceData& settings = {});
    void Play3DSFXUnderTransform(Ref<Component> owner, Ref<SceneObject> parent, Ref<AudioClip> clip, const AudioSourceData& settings = {});
    void Play3DSFXUnderTransform(Ref<Component> owner, Ref<SceneObject> parent, std::string_view clipName,
                                 const AudioSourceData& settings = {});
    void Stop3DSFX(std::string_view clipName, Ref<Component> owner);
    void SetPauseSingleAudioSourceSFX(std::string_view clipName, Ref<Component> owner, bool isPaused);
    void SetMuteSingleAudioSourceSFX(std::string_view clipName, Ref<Component> owner, bool isMuted);
    // One of several, at random. The child hears where it falls only when it is down there with the train.
    void PlayTileDroppingSFXAtPosition(Vector3 position);

    // The clips of a looping sound: its beginning and its end may be missing.
    struct sClips
    {
        sClips(Ref<AudioClip> begin, Ref<AudioClip> loop, Ref<AudioClip> end) : m_Clips{begin, loop, end} {}
        sClips(std::string_view begin, std::string_view loop, std::string_view end)
            : sClips(AudioClips::GetSFXClip(begin), AudioClips::GetSFXClip(loop), AudioClips::GetSFXClip(end))
        {
        }
        std::array<Ref<AudioClip>, 3> m_Clips;
    };
    void Play3DLoopingSFXUnderTransform(Ref<Component> owner, Ref<SceneObject> parent, const sClips& clips, const std::string& name,
                                        const AudioSourceData& settings = {});
    void Play3DLoopingSFXAtPosition(Ref<Component> owner, Vector3 position, const sClips& clips, const std::string& name,
                                    const AudioSourceData& settings = {});
    // With its end.
    void StopLooping3DSFX(std::string_view name, Ref<Component> owner);
    void StopAllLooping3DSFXUnderTransform(Ref<SceneObject> parent);
    void SetMuteAllLooping3DSFXUnderTransform(Ref<SceneObject> parent, bool isMuted);
    void SetPauseLoopingSFX(std::string_view name, Ref<Component> owner, bool isPaused);
    void SetMuteLoopingSFX(std::string_view name, Ref<Component> owner, bool isMuted);

    void SetMuteAll3DSFXs(bool isMuted);
    void SetPauseAllSingleAudioSourceSFX3D(bool isPaused);
    void SetPauseAllLoopingSFX3D(bool isPaused);

    // From where the child listens.
    enum class eListenerType
    {
        NONE,
        BUILDER_MODE,
        NAVIGATION_MODE,
        AR_MODE,
    };
    // High above the board one hears further than down on the track.
    void Update3dAudioSourceRange(eListenerType listener);

protected:
    void MakePools();
    void LoadTileClips();
    // Once in a frame: all that is heard in the world follows the mute, the pauses and the listener.
    void FollowSwitches(bool isMuted, bool isPaused, bool areLoopsPaused);

private:
    struct sLooping
    {
        LoopingSFX m_LoopingSFX;
        Ref<LoopingSFX3DHandler> m_Handler;
        Ref<Component> m_Owner;
    };

    Ref<AudioSourceHandler> GetFreeAudioSource();
    Ref<LoopingSFX3DHandler> GetFreeLoopingSFX3DHandler();
    void Play3DSFXOnAudioSource(Ref<AudioSourceHandler> handler, Ref<Component> owner, Ref<AudioClip> clip,
                                const AudioSourceData& settings);
    void PlayLoopingSFX3D(Ref<LoopingSFX3DHandler> handler, Ref<Component> owner, const sClips& clips, const std::string& name,
                          const AudioSourceData& settings);
    // Frees the sources of those that are over, or whose owner is gone.
    void CleanLoopingSFX3Ds();
    std::vector<Ref<AudioSourceHandler>> FindSingle(std::string_view clipName, Ref<Component> owner) const;
    std::vector<sLooping*> FindLooping(std::string_view name, Ref<Component> owner);
    std::vector<sLooping*> FindLoopingUnder(Ref<SceneObject> parent);

    AudioManager& m_Manager;
    std::vector<Ref<AudioSourceHandler>> m_AudioSourcePool;
    std::vector<Ref<LoopingSFX3DHandler>> m_LoopingSFX3DHandlerPool;
    std::vector<sLooping> m_LoopingSFX3Ds;
    std::vector<Ref<AudioClip>> m_DropTileClips;
    bool m_IsMuted = false;
    bool m_IsPaused = false;
    bool m_AreLoopsPaused = false;
};
}
