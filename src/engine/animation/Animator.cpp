/*
 * Runs one state per controller layer and moves between states by triggers, direct calls or the
 * end of a clip. Each frame Animate() first follows triggers, then advances every layer, which
 * calls clip events, applies the pose and may follow a way out at the end. Events and hooks can
 * run any code, even code that enters another state, rebinds or destroys this object. Every entry
 * and Stop() therefore takes a new serial, and AnimateLayer() compares it before it goes on.
 */
#include "engine/animation/Animator.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(Animator, m_Controller)

namespace
{
// Goes by the state's own clip, not by ClipOf(), so a state keeps its name when an override
// replaces its clip.
std::string_view NameOf(const sAnimationState& state)
{
    return !state.m_Name.empty() || !state.m_Clip ? state.m_Name : state.m_Clip->Name();
}

const sAnimationState* FindState(const sAnimationLayer& layer, std::string_view name)
{
    const auto found = std::find_if(layer.m_States.begin(), layer.m_States.end(), [&](const auto& state) { return NameOf(state) == name; });
    return found == layer.m_States.end() ? nullptr : &*found;
}
}

void Animator::OnCreate() { Rebind(); }

void Animator::SetController(Held<AnimationController> controller)
{
    m_Controller = std::move(controller);
    Rebind();
}

void Animator::Rebind()
{
    // Numbers are kept, among them the speed. The last serial also counts on, so a layer that is
    // being animated notices that it was begun anew.
    m_Triggers.clear();
    m_IsStopped = false;
    m_Layers.clear();
    m_Layers.resize(m_Controller ? m_Controller->Layers().size() : 0);
    for (std::size_t i = 0; i < m_Layers.size(); ++i)
        if (const auto& states = m_Controller->Layers()[i].m_States; !states.empty())
            Enter(i, states[0], 0, 0);
}

void Animator::SetTrigger(std::string_view name)
{
    // Taking it out first keeps each name in the list once and moves it to the end of the order.
    ResetTrigger(name);
    m_Triggers.emplace_back(name);
}

void Animator::ResetTrigger(std::string_view name) { std::erase(m_Triggers, name); }

float Animator::GetNumber(std::string_view name) const
{
    const auto found = m_Numbers.find(name);
    return found == m_Numbers.end() ? 0 : found->second;
}

std::string_view Animator::State(std::size_t layer) const
{
    return layer < m_Layers.size() ? std::string_view(m_Layers[layer].m_State) : "";
}

bool Animator::IsInState(std::string_view state) const
{
    return std::any_of(m_Layers.begin(), m_Layers.end(), [&](const sLayer& layer) { return layer.m_State == state; });
}

bool Animator::Play(std::string_view state, float part) { return Enter(state, part, 0); }
bool Animator::CrossFade(std::string_view state, float seconds) { return Enter(state, 0, seconds); }

void Animator::Stop()
{
    m_IsStopped = true;
    for (sLayer& layer : m_Layers)
        layer.m_Serial = ++m_LastSerial;
}

bool Animator::Enter(std::string_view name, float part, float fadeSeconds)
{
    for (std::size_t i = 0; i < m_Layers.size(); ++i)
        if (const sAnimationState* const state = FindState(m_Controller->Layers()[i], name))
        {
            Enter(i, *state, part, fadeSeconds);
            return true;
        }
    return false;
}

void Animator::Enter(std::size_t index, const sAnimationState& state, float part, float fadeSeconds)
{
    sLayer& layer = m_Layers[index];
    m_IsStopped = false;
    layer.m_Serial = ++m_LastSerial;
    // Must come before the new run is stored below. Only the present run is kept for the fade: if
    // it was itself still fading in, what it was leaving is dropped at once.
    layer.m_Before = fadeSeconds > 0 ? std::move(layer.m_Run) : ClipRun();
    layer.m_FadeSeconds = fadeSeconds;
    layer.m_FadeTime = 0;
    layer.m_State = NameOf(state);
    const Ref<AnimationClip> clip = m_Controller->ClipOf(state);
    // Backwards it begins at the end.
    const bool isFromEnd = part == 0 && GetNumber(SPEED) < 0;
    // A part of 0.25 in a clip of 4 seconds starts at 1, in either direction; only a part of 0 is
    // turned into the end when running backwards.
    layer.m_Run = clip ? ClipRun(Owner(), clip, clip->IsLooping(), clip->Length() * (isFromEnd ? 1 : part)) : ClipRun();
}

void Animator::Animate(float seconds)
{
    if (!m_Controller)
        return;
    // Comes before the look at `m_IsStopped`, since a trigger that leads somewhere has to wake a
    // stopped animator through Enter().
    FollowTriggers();
    const Ref<Animator> self = this;
    for (std::size_t i = 0; self && i < m_Layers.size() && !m_IsStopped; ++i)
        AnimateLayer(i, seconds);
}

// Each trigger is used up by the first way that it opens.
void Animator::FollowTriggers()
{
    for (std::size_t i = 0; i < m_Layers.size(); ++i)
    {
        const sAnimationLayer& layer = m_Controller->Layers()[i];
        // Works on a copy, since ResetTrigger() changes the list meanwhile. A second trigger in
        // the same frame already starts from the state that the first one led to.
        for (const std::string& trigger : std::vector(m_Triggers))
        {
            const auto leads = [&](const sAnimationTransition& t)
            { return t.m_Trigger == trigger && (t.m_From.empty() || t.m_From == m_Layers[i].m_State); };
            const auto way = std::find_if(layer.m_Transitions.begin(), layer.m_Transitions.end(), leads);
            const bool isWay = way != layer.m_Transitions.end();
            // A way goes before a state of the trigger's name. When neither leads to a state of
            // this layer, the trigger stays set for the next layers and frames.
            if (const sAnimationState* const state = FindState(layer, isWay ? way->m_To : trigger))
            {
                ResetTrigger(trigger);
                Enter(i, *state, 0, isWay ? way->m_FadeSeconds : 0);
            }
        }
    }
}

void Animator::AnimateLayer(std::size_t index, float seconds)
{
    const Ref<Animator> self = this;
    const int serial = m_Layers[index].m_Serial;
    const float speed = GetNumber(SPEED);
    const auto isStillSo = [&]
    { return self && index < m_Layers.size() && m_Layers[index].m_Serial == serial && GetNumber(SPEED) == speed; };

    m_Layers[index].m_Run.Advance(seconds * speed, std::ref(isStillSo));
    if (!self || index >= m_Layers.size())
        return;
    // Fetched only now, since an event may have rebuilt the layers. If one entered another state,
    // it is that state's run which is shown from here on.
    sLayer& layer = m_Layers[index];
    // Fades count plain seconds, whatever the speed. At 0.1 of 0.5 seconds the old pose is set
    // wholly and the new one blended over it by 0.2.
    layer.m_FadeTime += seconds;
    const bool isFading = layer.m_FadeTime < layer.m_FadeSeconds;
    if (isFading)
    {
        // What it leaves tells nobody any more.
        layer.m_Before.Slide(seconds * speed);
        layer.m_Before.Apply();
        if (isStillSo())
            layer.m_Run.Apply(layer.m_FadeTime / layer.m_FadeSeconds);
        return;
    }
    layer.m_Run.Apply();
    // A run without a clip has length 0 and would count as ended at once, so a state that plays
    // nothing is left only by a trigger or a call.
    if (isStillSo() && layer.m_Run.Clip() && layer.m_Run.IsAtEnd(speed < 0))
        FollowEnd(index);
}

void Animator::FollowEnd(std::size_t index)
{
    const sAnimationLayer& layer = m_Controller->Layers()[index];
    // An empty `m_From` does not stand for any state here, as it does for triggers. Ways to
    // unknown states are passed over.
    for (const sAnimationTransition& way : layer.m_Transitions)
        if (way.m_Trigger.empty() && way.m_From == m_Layers[index].m_State)
            if (const sAnimationState* const state = FindState(layer, way.m_To))
                return Enter(index, *state, 0, way.m_FadeSeconds);
}
}
