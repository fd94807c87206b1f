/*
 * Ties the curves and pictures of a clip to the objects and fields they change, and sets those to
 * a moment of the clip. The constructor does the search by names once and keeps a channel for each
 * curve that found its target, so Apply() only reads curves and writes. Targets are kept by
 * reference and checked each time, as they may be destroyed in between. Objects or components
 * added later are not found until a new pose is made.
 */
#include "engine/animation/ClipPose.h"

#include <algorithm>

namespace engine
{
namespace
{
// From the middle of its range on, a curve means "on".
constexpr float ON = 0.5f;

Ref<SceneObject> FindObject(Ref<SceneObject> root, const std::string& path) { return path.empty() ? root : root->Child(path); }

// Takes what stands before the next dot.
std::string_view TakePart(std::string_view& text)
{
    // Without a dot the whole text is the part and nothing remains, hence the two limits by the
    // size.
    const auto dot = std::min(text.find('.'), text.size());
    const std::string_view part = text.substr(0, dot);
    text.remove_prefix(std::min(dot + 1, text.size()));
    return part;
}

// The place of "x" or "r" in a vector or colour; -1 for none.
int PartNumber(std::string_view part)
{
    // Colours and vectors share the places: "g" is 1 just as "y" is. Callers must compare the
    // number with how many parts their target has.
    static constexpr std::string_view NAMES[] = {"x", "y", "z", "r", "g", "b", "a"};
    static constexpr int NUMBERS[] = {0, 1, 2, 0, 1, 2, 3};
    const auto found = std::find(std::begin(NAMES), std::end(NAMES), part);
    return found == std::end(NAMES) ? -1 : NUMBERS[found - NAMES];
}

template <class T>
bool IsOf(const sClassMember& member)
{
    return member.m_Type == &FIELD_TYPE<T>;
}

// How many numbers the field is made of; 0 when it is something else.
int CountParts(const sClassMember& member)
{
    return IsOf<float>(member) ? 1 : IsOf<Vector2>(member) ? 2 : IsOf<Vector3>(member) ? 3 : IsOf<Colour>(member) ? 4 : 0;
}
}

ClipPose::ClipPose(Ref<SceneObject> object, Ref<AnimationClip> clip) : m_Clip(clip)
{
    const auto warn = [&](const std::string& path, const std::string& what)
    { LogWarning(object->Describe() + ": clip " + clip->Name() + " finds no " + what + (path.empty() ? "" : " in " + path)); };

    for (std::size_t i = 0; i < clip->Curves().size(); ++i)
    {
        const sClipCurve& curve = clip->Curves()[i];
        const Ref<SceneObject> target = FindObject(object, curve.m_Object);
        if (std::optional<sChannel> channel = target ? Find(target, curve.m_Value) : std::nullopt)
        {
            // Find() leaves the curve at 0, as it does not know it. An index is kept because
            // channels are fewer than curves when some find nothing.
            channel->m_Curve = i;
            m_Channels.push_back(*channel);
        }
        else
            warn(curve.m_Object, curve.m_Value);
    }
    for (std::size_t i = 0; i < clip->Sprites().size(); ++i)
    {
        const std::string& path = clip->Sprites()[i].m_Object;
        const Ref<SceneObject> target = FindObject(object, path);
        if (const Ref<SpriteRenderer> renderer = target ? target->Get<SpriteRenderer>() : nullptr)
            m_Pictures.push_back({renderer, i});
        else
            warn(path, "sprite");
    }
}

std::optional<ClipPose::sChannel> ClipPose::Find(Ref<SceneObject> object, std::string_view value)
{
    // "ColorAnimation.m_Color.r" gives the type, the field and a rest of "r"; "position.x" gives
    // "position" and "x". The order matters, as each call shortens `value`.
    const std::string_view first = TakePart(value), second = TakePart(value);
    if (first == "active")
        return sChannel{object, eKind::ACTIVE, 0};
    static constexpr std::pair<std::string_view, eKind> VECTORS[] = {
        {"position", eKind::POSITION}, {"angles", eKind::ANGLES}, {"scale", eKind::SCALE}};
    for (const auto& [name, kind] : VECTORS)
        if (first == name)
        {
            // The upper limit turns away "a", which is 3.
            const int part = PartNumber(second);
            return part >= 0 && part < 3 ? std::optional(sChannel{object, kind, 0, part}) : std::nullopt;
        }
    return FindField(object, first, second, value);
}

std::optional<ClipPose::sChannel> ClipPose::FindField(Ref<SceneObject> object, std::string_view type, std::string_view field,
                                                      std::string_view part)
{
    const Class* const found = Class::Find(type);
    const Ref<Component> component = found ? object->Get(*found) : nullptr;
    if (!component)
        return {};
    for (const sClassMember& member : component->GetClass().Members(*component))
    {
        if (member.m_Name != field || !member.m_Type)
            continue;
        // The offset counts from the Object part, so the pointer is converted to that before bytes
        // are added. The place holds only while the component lives, which is why the channel also
        // keeps its owner.
        char* const place = reinterpret_cast<char*>(static_cast<Object*>(&*component)) + member.m_Offset;
        if (IsOf<int>(member))
            return sChannel{component, eKind::WHOLE_NUMBER, 0, 0, place};
        if (IsOf<bool>(member))
            return sChannel{component, eKind::SWITCH, 0, 0, place};
        // A lone float needs no part. For others the part picks one of the floats lying side by
        // side: "b" of a colour is 2, thus two floats on. A type that is not made of floats counts
        // 0 and never passes the test below.
        const int parts = CountParts(member), number = parts == 1 ? 0 : PartNumber(part);
        if (number >= 0 && number < parts)
            return sChannel{component, eKind::NUMBER, 0, 0, place + std::size_t(number) * sizeof(float)};
    }
    return {};
}

void ClipPose::Apply(float time, float weight) const
{
    if (!m_Clip)
        return;
    // A list of its own, so that the last loop touches no member: the pose may be gone after the
    // first SetActive().
    std::vector<std::pair<Ref<SceneObject>, bool>> switched;
    for (const sChannel& channel : m_Channels)
    {
        if (!channel.m_Owner)
            continue;
        const float value = m_Clip->Curves()[channel.m_Curve].m_Curve.At(time);
        if (channel.m_Kind != eKind::ACTIVE)
            Set(channel, value, weight);
        else if (weight > 0)
            switched.emplace_back(Cast<SceneObject>(channel.m_Owner), value >= ON);
    }
    for (const auto& [renderer, track] : m_Pictures)
    {
        const std::vector<sClipFrame>& frames = m_Clip->Sprites()[track].m_Frames;
        // Finds the first frame after the time; the one before it is shown. With frames at 0, 0.1
        // and 0.2, a time of 0.15 shows that of 0.1. Frames must be in order of time, and before
        // the first one the picture is left alone.
        const auto next = std::upper_bound(frames.begin(), frames.end(), time, [](float t, const sClipFrame& f) { return t < f.m_Time; });
        if (renderer && next != frames.begin() && weight > 0)
            renderer->SetSprite((next - 1)->m_Sprite);
    }
    // Last, since hooks may play something else, which ends this pose.
    for (const auto& [object, isActive] : switched)
        if (object && object->IsActiveSelf() != isActive)
            object->SetActive(isActive);
}

void ClipPose::Set(const sChannel& channel, float value, float weight)
{
    static constexpr float Vector3::* PARTS[] = {&Vector3::x, &Vector3::y, &Vector3::z};
    // None when the owner is a component; only the three cases that move the object use it.
    SceneObject* const object = Cast<SceneObject>(&*channel.m_Owner);
    // Changes one part of the present vector and gives back the whole, so curves for x and y can
    // follow each other without undoing one another, and parts without a curve stay.
    const auto blend = [&](Vector3 all)
    {
        float& part = all.*PARTS[channel.m_Part];
        // Halfway between 10 and 350 degrees a plain Lerp would give 180, the long way round. At
        // full weight there is nothing to blend, and the curve's own number is taken.
        part = channel.m_Kind == eKind::ANGLES && weight < 1 ? LerpAngle(part, value, weight) : Lerp(part, value, weight);
        return all;
    };
    switch (channel.m_Kind)
    {
    case eKind::POSITION:
        return object->SetLocalPosition(blend(object->LocalPosition()));
    case eKind::ANGLES:
        return object->SetLocalAngles(blend(object->LocalAngles()));
    case eKind::SCALE:
        return object->SetLocalScale(blend(object->LocalScale()));
    // Apply() gathers these and switches them itself at the end.
    case eKind::ACTIVE:
        return;
    case eKind::NUMBER:
        *static_cast<float*>(channel.m_Field) = Lerp(*static_cast<float*>(channel.m_Field), value, weight);
        return;
    // Whole numbers and switches cannot be blended, so they take the curve's value at any weight.
    case eKind::WHOLE_NUMBER:
        *static_cast<int*>(channel.m_Field) = RoundToInt(value);
        return;
    case eKind::SWITCH:
        *static_cast<bool*>(channel.m_Field) = value >= ON;
        return;
    }
}
}
