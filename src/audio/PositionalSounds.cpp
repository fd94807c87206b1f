/*
 * Plays sounds from places in the world with two pools of handlers, one for single sounds and one
 * for loops. MakePools fills them; after that a Play function takes a free handler, places it at a
 * position or under an object and starts it, or drops the sound when the pool is used up. Single
 * sounds are found again by clip name and owner, loops by their own name and owner in
 * m_LoopingSFX3Ds, from which CleanLoopingSFX3Ds takes those that are over. FollowSwitches passes
 * on changes of muting and pausing and fits the ranges to the camera, so it has to be called
 * repeatedly.
 */
#include "audio/PositionalSounds.h"

#include "audio/AudioListeners.h"
#include "audio/AudioManager.h"
#include "engine/base/Random.h"

namespace game
{
namespace
{
// A pool starts with this many and grows by one, up to POOL_MAX_SIZE, when TakeFree finds none
// free.
constexpr int POOL_SIZE = 5;
constexpr std::size_t POOL_MAX_SIZE = 50;
constexpr const char* SOURCE_TEMPLATE = "Prefabs/3DAudioManager/3DAudioSource";
constexpr const char* LOOPING_TEMPLATE = "Prefabs/3DAudioManager/Looping3DSFXHandler";
constexpr int TILE_SOUND_COUNT = 7;
constexpr float TILE_RANGE = 7.5f;

template <class Handler>
Ref<Handler> MakeHandler(const char* path, Ref<SceneObject> parent)
{
    const auto original = Load<Handler>(path);
    // There would be nothing to copy. A missing template thus shows when the pools are made, not
    // at the first sound.
    if (!original)
        throw std::runtime_error("Sounds in the world need the template \"" + std::string(path) + "\"");
    return Instantiate(original, parent);
}

template <class Handler>
void FillPool(std::vector<Ref<Handler>>& pool, const char* path, Ref<SceneObject> parent)
{
    for (int i = 0; i < POOL_SIZE; ++i)
        pool.push_back(MakeHandler<Handler>(path, parent));
}

// None when all are in use and there may be no more.
template <class Handler, class IsFree>
Ref<Handler> TakeFree(std::vector<Ref<Handler>>& pool, const char* path, Ref<SceneObject> parent, const IsFree& isFree)
{
    // A lost handler is replaced in its own place, so the pool keeps its size. With 50 in use the
    // result is none, and the callers leave the sound out.
    for (Ref<Handler>& handler : pool)
    {
        // It went with the object that it was heard from.
        if (!handler)
            handler = MakeHandler<Handler>(path, parent);
        if (isFree(handler))
        {
            handler->ResetHandler(parent);
            return handler;
        }
    }
    return pool.size() < POOL_MAX_SIZE ? pool.emplace_back(MakeHandler<Handler>(path, parent)) : Ref<Handler>();
}
}

void PositionalSounds::MakePools()
{
    FillPool(m_AudioSourcePool, SOURCE_TEMPLATE, m_Manager.Owner());
    FillPool(m_LoopingSFX3DHandlerPool, LOOPING_TEMPLATE, m_Manager.Owner());
}

void PositionalSounds::LoadTileClips()
{
    for (int i = 1; i <= TILE_SOUND_COUNT; ++i)
        m_DropTileClips.push_back(AudioClips::GetSFXClip("QVBX_Intro_PiecesFall_" + std::to_string(i)));
}

Ref<AudioSourceHandler> PositionalSounds::GetFreeAudioSource()
{
    return TakeFree(m_AudioSourcePool, SOURCE_TEMPLATE, m_Manager.Owner(),
                    [](const Ref<AudioSourceHandler>& handler) { return !handler->GetAudioSource()->IsPlaying(); });
}

Ref<LoopingSFX3DHandler> PositionalSounds::GetFreeLoopingSFX3DHandler()
{
    // Loops that are over leave the list first, so that their handlers count as free.
    CleanLoopingSFX3Ds();
    // Free is what no loop in the list holds, not what is silent: a paused loop keeps its handler.
    return TakeFree(m_LoopingSFX3DHandlerPool, LOOPING_TEMPLATE, m_Manager.Owner(), [&](const Ref<LoopingSFX3DHandler>& handler)
                    { return std::ranges::find(m_LoopingSFX3Ds, handler, &sLooping::m_Handler) == m_LoopingSFX3Ds.end(); });
}

void PositionalSounds::Play3DSFXAtPosition(Ref<Component> owner, Vector3 position, Ref<AudioClip> clip, const AudioSourceData& settings)
{
    // While sounds are muted a single one isn't started at all, so unmuting doesn't bring it in
    // halfway.
    if (m_Manager.IsSFXMuted() || !clip)
        return;
    if (const Ref<AudioSourceHandler> handler = GetFreeAudioSource())
    {
        handler->Owner()->SetPosition(position);
        Play3DSFXOnAudioSource(handler, owner, clip, settings);
    }
}

void PositionalSounds::Play3DSFXAtPosition(Ref<Component> owner, Vector3 position, std::string_view clipName,
                                           const AudioSourceData& settings)
{
    Play3DSFXAtPosition(owner, position, AudioClips::GetSFXClip(clipName), settings);
}

void PositionalSounds::Play3DSFXUnderTransform(Ref<Component> owner, Ref<SceneObject> parent, Ref<AudioClip> clip,
                                               const AudioSourceData& settings)
{
    if (m_Manager.IsSFXMuted() || !clip)
        return;
    if (const Ref<AudioSourceHandler> handler = GetFreeAudioSource())
    {
        // The handler goes with its new parent if that is destroyed; TakeFree makes another later.
        PlaceAtOrigin(handler->Owner(), parent);
        Play3DSFXOnAudioSource(handler, owner, clip, settings);
    }
}

void PositionalSounds::Play3DSFXUnderTransform(Ref<Component> owner, Ref<SceneObject> parent, std::string_view clipName,
                                               const AudioSourceData& settings)
{
    Play3DSFXUnderTransform(owner, parent, AudioClips::GetSFXClip(clipName), settings);
}

void PositionalSounds::Play3DSFXOnAudioSource(Ref<AudioSourceHandler> handler, Ref<Component> owner, Ref<AudioClip> clip,
                                              const AudioSourceData& settings)
{
    // The owner is what FindSingle goes by afterwards, together with the clip.
    handler->SetComponentId(owner);
    handler->ApplyAudioSourceData(settings);
    handler->GetAudioSource()->SetClip(clip);
    handler->GetAudioSource()->Play();
    // It begins when the pause ends.
    if (m_IsPaused)
        handler->GetAudioSource()->Pause();
}

std::vector<Ref<AudioSourceHandler>> PositionalSounds::FindSingle(std::string_view clipName, Ref<Component> owner) const
{
    std::vector<Ref<AudioSourceHandler>> found;
    // A handler may have gone with its parent, and without an owner nothing is found. One owner
    // can have the same clip playing several times, so the result may hold several.
    for (const Ref<AudioSourceHandler>& handler : m_AudioSourcePool)
        if (handler && owner && handler->ComponentId() == owner)
            if (const Ref<AudioClip> clip = handler->GetAudioSource()->Clip(); clip && clip->Name() == clipName)
                found.push_back(handler);
    return found;
}

void PositionalSounds::Stop3DSFX(std::string_view clipName, Ref<Component> owner)
{
    for (const Ref<AudioSourceHandler>& handler : FindSingle(clipName, owner))
        handler->ResetHandler(m_Manager.Owner());
}

void PositionalSounds::SetPauseSingleAudioSourceSFX(std::string_view clipName, Ref<Component> owner, bool isPaused)
{
    for (const Ref<AudioSourceHandler>& handler : FindSingle(clipName, owner))
        isPaused ? handler->GetAudioSource()->Pause() : handler->GetAudioSource()->Unpause();
}

void PositionalSounds::SetMuteSingleAudioSourceSFX(std::string_view clipName, Ref<Component> owner, bool isMuted)
{
    for (const Ref<AudioSourceHandler>& handler : FindSingle(clipName, owner))
        handler->GetAudioSource()->SetMuted(isMuted);
}

void PositionalSounds::PlayTileDroppingSFXAtPosition(Vector3 position)
{
    if (m_DropTileClips.empty())
        return;
    // Int has to leave out its upper bound: with seven clips the index may be 0 to 6.
    const Ref<AudioClip> clip = m_DropTileClips[GlobalRandom().Int(0, int(m_DropTileClips.size()))];
    // With the navigation camera a tile is heard from its place; otherwise it is a plain effect
    // and the position isn't used.
    if (AudioListeners::Current() == eAudioListenerType::NAVIGATION_CAMERA)
        Play3DSFXAtPosition(&m_Manager, position, clip, AudioSourceData{.m_MaxDistance = TILE_RANGE});
    else
        m_Manager.PlaySFX(clip);
}

void PositionalSounds::Play3DLoopingSFXUnderTransform(Ref<Component> owner, Ref<SceneObject> parent, const sClips& clips,
                                                      const std::string& name, const AudioSourceData& settings)
{
    if (m_Manager.IsSFXMuted())
        return;
    if (const Ref<LoopingSFX3DHandler> handler = GetFreeLoopingSFX3DHandler())
    {
        PlaceAtOrigin(handler->Owner(), parent);
        PlayLoopingSFX3D(handler, owner, clips, name, settings);
    }
}

void PositionalSounds::Play3DLoopingSFXAtPosition(Ref<Component> owner, Vector3 position, const sClips& clips, const std::string& name,
                                                  const AudioSourceData& settings)
{
    if (m_Manager.IsSFXMuted())
        return;
    if (const Ref<LoopingSFX3DHandler> handler = GetFreeLoopingSFX3DHandler())
    {
        handler->Owner()->SetPosition(position);
        PlayLoopingSFX3D(handler, owner, clips, name, settings);
    }
}

void PositionalSounds::PlayLoopingSFX3D(Ref<LoopingSFX3DHandler> handler, Ref<Component> owner, const sClips& clips,
                                        const std::string& name, const AudioSourceData& settings)
{
    handler->ApplyAudioSourceData(settings);
    // There must be at least three sources, and m_Clips needs an entry for each.
    const auto sources = handler->Sources();
    for (std::size_t i = 0; i < sources.size(); ++i)
        sources[i]->SetClip(clips.m_Clips[i]);
    LoopingSFX looping(name, sources[0], sources[1], sources[2], settings.m_Volume);
    looping.Play();
    // It begins when the pause ends.
    if (m_AreLoopsPaused)
        looping.Pause();
    // Copied into the list when it is already started or paused. From here on the entry keeps the
    // handler from being taken again.
    m_LoopingSFX3Ds.push_back({looping, handler, owner});
}

void PositionalSounds::CleanLoopingSFX3Ds()
{
    std::erase_if(m_LoopingSFX3Ds,
                  [&](const sLooping& looping)
                  {
                      const LoopingSFX& sound = looping.m_LoopingSFX;
                      // A loop whose owner is gone ends even while it still sounds, as nobody
                      // could ask for it by its owner any more. A paused one may not count as
                      // playing, so IsPaused keeps it from being taken for finished.
                      const bool isOver = !looping.m_Handler || !looping.m_Owner || !(sound.IsPlaying() || sound.IsPaused());
                      // The predicate also hands the handler back; std::erase_if asks once for
                      // each entry, so that happens once.
                      if (isOver && looping.m_Handler)
                          looping.m_Handler->ResetHandler(m_Manager.Owner());
                      return isOver;
                  });
}

std::vector<PositionalSounds::sLooping*> PositionalSounds::FindLooping(std::string_view name, Ref<Component> owner)
{
    // Cleaned before the search, because the result points into m_LoopingSFX3Ds. Adding or erasing
    // entries would leave those pointers dangling, so they are for immediate use.
    CleanLoopingSFX3Ds();
    std::vector<sLooping*> found;
    for (sLooping& looping : m_LoopingSFX3Ds)
        if (looping.m_Owner == owner && looping.m_LoopingSFX.Tag() == name)
            found.push_back(&looping);
    return found;
}

void PositionalSounds::StopLooping3DSFX(std::string_view name, Ref<Component> owner)
{
    // The entry stays in the list until a later cleaning finds it neither playing nor paused;
    // until then its handler isn't given to another loop.
    for (sLooping* const looping : FindLooping(name, owner))
        looping->m_LoopingSFX.Stop();
}

std::vector<PositionalSounds::sLooping*> PositionalSounds::FindLoopingUnder(Ref<SceneObject> parent)
{
    // After this each entry has a handler, which the search below depends on.
    CleanLoopingSFX3Ds();
    std::vector<sLooping*> found;
    for (sLooping& looping : m_LoopingSFX3Ds)
        if (looping.m_Handler->Owner() == parent || looping.m_Handler->Owner()->IsBelow(parent))
            found.push_back(&looping);
    return found;
}

void PositionalSounds::StopAllLooping3DSFXUnderTransform(Ref<SceneObject> parent)
{
    for (sLooping* const looping : FindLoopingUnder(parent))
        looping->m_LoopingSFX.Stop();
}

void PositionalSounds::SetMuteAllLooping3DSFXUnderTransform(Ref<SceneObject> parent, bool isMuted)
{
    // While m_IsMuted is set, unmuting one object keeps its loops silent; FollowSwitches restores
    // them when the general muting ends.
    for (sLooping* const looping : FindLoopingUnder(parent))
        isMuted || m_IsMuted ? looping->m_LoopingSFX.Mute() : looping->m_LoopingSFX.RestoreVolume();
}

void PositionalSounds::SetPauseLoopingSFX(std::string_view name, Ref<Component> owner, bool isPaused)
{
    for (sLooping* const looping : FindLooping(name, owner))
        isPaused ? looping->m_LoopingSFX.Pause() : looping->m_LoopingSFX.Resume();
}

void PositionalSounds::SetMuteLoopingSFX(std::string_view name, Ref<Component> owner, bool isMuted)
{
    for (sLooping* const looping : FindLooping(name, owner))
        isMuted ? looping->m_LoopingSFX.Mute() : looping->m_LoopingSFX.RestoreVolume();
}

void PositionalSounds::SetMuteAll3DSFXs(bool isMuted)
{
    for (const Ref<AudioSourceHandler>& handler : m_AudioSourcePool)
        if (handler)
            handler->GetAudioSource()->SetMuted(isMuted);
    for (sLooping& looping : m_LoopingSFX3Ds)
        isMuted ? looping.m_LoopingSFX.Mute() : looping.m_LoopingSFX.RestoreVolume();
}

void PositionalSounds::SetPauseAllSingleAudioSourceSFX3D(bool isPaused)
{
    for (const Ref<AudioSourceHandler>& handler : m_AudioSourcePool)
        if (handler)
            isPaused ? handler->GetAudioSource()->Pause() : handler->GetAudioSource()->Unpause();
}

void PositionalSounds::SetPauseAllLoopingSFX3D(bool isPaused)
{
    for (sLooping& looping : m_LoopingSFX3Ds)
        isPaused ? looping.m_LoopingSFX.Pause() : looping.m_LoopingSFX.Resume();
}

void PositionalSounds::FollowSwitches(bool isMuted, bool isPaused, bool areLoopsPaused)
{
    CleanLoopingSFX3Ds();
    // Each switch is passed on only when it has changed. Repeating it at each call would undo what
    // was muted or paused for one sound by itself, for example with SetPauseLoopingSFX.
    if (std::exchange(m_IsMuted, isMuted) != isMuted)
        SetMuteAll3DSFXs(isMuted);
    if (std::exchange(m_IsPaused, isPaused) != isPaused)
        SetPauseAllSingleAudioSourceSFX3D(isPaused);
    if (std::exchange(m_AreLoopsPaused, areLoopsPaused) != areLoopsPaused)
        SetPauseAllLoopingSFX3D(areLoopsPaused);

    const eAudioListenerType camera = AudioListeners::Current();
    // Done at each call and not just when the camera changes, so that sounds begun since then get
    // their range too. Cameras other than these two count as BUILDER_MODE.
    Update3dAudioSourceRange(camera == eAudioListenerType::NAVIGATION_CAMERA ? eListenerType::NAVIGATION_MODE
                             : camera == eAudioListenerType::AR_CAMERA       ? eListenerType::AR_MODE
                                                                             : eListenerType::BUILDER_MODE);
}

void PositionalSounds::Update3dAudioSourceRange(eListenerType listener)
{
    // Looked up by the number of the enumerator, so the order has to match eListenerType.
    constexpr float FACTORS[] = {0, 3.5f, 1, 2};
    if (listener == eListenerType::NONE)
        return;
    const float factor = FACTORS[int(listener)];
    // Reckoned from the settings of the handler and not from the source, so that repeating it
    // doesn't add up: 10 times 3.5 is 35 again the next time, not 122.5.
    for (const Ref<AudioSourceHandler>& handler : m_AudioSourcePool)
        if (handler && SoundEffects::IsAudioSourcePlaying(handler->GetAudioSource()))
            handler->GetAudioSource()->SetMaxDistance(handler->GetAudioSourceData().m_MaxDistance * factor);
    // The sources of a loop get their range whether they sound now or not, so a part that comes
    // later has the same reach.
    for (const sLooping& looping : m_LoopingSFX3Ds)
        if (looping.m_Handler)
            for (const Ref<AudioSource>& source : looping.m_Handler->Sources())
                source->SetMaxDistance(looping.m_Handler->GetAudioSourceData().m_MaxDistance * factor);
}
}
