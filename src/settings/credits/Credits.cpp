/*
 * Reads the credits from an XML file into a list of entries and rolls them past as scene objects.
 * StartCredits clears the old lines, reads the file the first time and lays out the first batch;
 * after that OnFrame moves the lines, either by the steady roll or by the push a finger has given.
 * m_CreditsInfoNextIndex points at the next entry to become a line, and m_Lines holds the ones
 * that exist now, topmost first. Touching stops both movements, and letting go chooses which of
 * them goes on.
 */
#include "settings/credits/Credits.h"

#include "core/extensions/FixedMap.h"
#include "core/log/Depembo.h"
#include "engine/data/NumberText.h"
#include "engine/data/Xml.h"
#include "engine/physics/Collider.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextAsset.h"
#include "engine/text/TextMesh.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(Credits, m_FileName, m_CreditsTextLineObj, m_ImageObjects, m_TopLimitTransform, m_BottomLimitTransform,
              m_TopClipLimitTransform, m_BottomClipLimitTransform, m_ScrollSpeed, m_SectionNameTextSize, m_HeadingTextSize, m_NameTextSize,
              m_CopyrightTextSize, m_TextColor, m_IsAutoScroll, m_IsLooping, m_ClippingTextMeshShader, m_ClippingImageShader,
              m_TouchPriority, m_NumLinesToScroll)

namespace
{
constexpr auto TYPES = MakeFixedMap<std::string_view, Credits::TextType>({{"copyright", Credits::TextType::COPYRIGHT},
                                                                          {"heading", Credits::TextType::HEADING},
                                                                          {"image", Credits::TextType::IMAGE},
                                                                          {"sectionTitle", Credits::TextType::SECTION_TITLE}});

// A limit that isn't set counts as height 0.
float Height(Ref<SceneObject> place) { return place ? place->Position().y : 0; }
// Needs the box that MakeLine adds, so it works for finished lines only.
float LineHeight(Ref<SceneObject> line) { return line->Get<BoxCollider>()->WorldBounds().Size().y; }

void PlaceAtHeight(Ref<SceneObject> line, float height)
{
    const Vector3 place = line->Position();
    line->SetPosition({place.x, height, place.z});
}
}

// The file

std::vector<Credits::CreditsInfo> Credits::ReadCredits(std::string_view xml)
{
    const XmlElement root = ReadXml(xml);
    std::vector<XmlElement> sections = root.Children("section");
    // A file without sections is read as if its root were the only one.
    if (sections.empty())
        sections.push_back(root);
    std::vector<CreditsInfo> entries;
    for (const XmlElement& section : sections)
        for (const XmlElement& element : section.Children("text"))
        {
            const std::string type = element.Attribute("type").value_or("");
            // A type that is missing or not in the table makes the entry a name.
            CreditsInfo entry{element.Text(), 0, TYPES.contains(type) ? TYPES.at(type) : TextType::NAME};
            // For a picture the text is its number: "2" means the third of m_ImageObjects. What is
            // no whole number becomes -1, which CanShow turns down.
            if (entry.m_TextType == TextType::IMAGE)
                entry.m_ImageIndex = ParseWhole<int>(entry.m_Text).value_or(-1);
            entries.push_back(std::move(entry));
        }
    return entries;
}

void Credits::ReadFile()
{
    const std::string path = "XML/Credits/EN/" + m_FileName;
    const Ref<TextAsset> file = Load<TextAsset>(path);
    if (!file)
        return;
    try
    {
        m_CreditsInfoList = ReadCredits(file->Text());
    }
    catch (const XmlError& error)
    {
        // A broken file leaves the list as it was, which is empty at the first reading, and the
        // credits end without a line.
        Depembo::LogError("Credits", path + ": " + error.what());
    }
    // Sorted out once here, so that MakeLine can use the index and the templates without checking
    // them.
    std::erase_if(m_CreditsInfoList, [this](const CreditsInfo& entry) { return !CanShow(entry); });
}

bool Credits::CanShow(const CreditsInfo& entry) const
{
    // With three pictures the numbers 0 to 2 pass, provided that their place isn't empty. Any text
    // needs the line template.
    return entry.m_TextType == TextType::IMAGE
               ? entry.m_ImageIndex >= 0 && entry.m_ImageIndex < int(m_ImageObjects.size()) && m_ImageObjects[entry.m_ImageIndex]
               : bool(m_CreditsTextLineObj);
}

// The lines

void Credits::StartCredits(std::function<void()> onCreditsOver)
{
    FlushCredits();
    // Marked as loaded before reading, so a file that is absent or broken isn't tried again by
    // this object.
    if (!std::exchange(m_IsLoaded, true))
        ReadFile();
    m_OnCreditsOver = std::move(onCreditsOver);
    // This lowers the field itself: 100 with 12 entries becomes 12 and stays so. It keeps AddLine
    // from reaching past the end of the list.
    m_NumLinesToScroll = std::min(m_NumLinesToScroll, int(m_CreditsInfoList.size()));
    for (int i = 0; i < m_NumLinesToScroll; ++i)
        AddLine(i == 0 ? Height(m_IsAutoScroll ? m_BottomLimitTransform : m_TopLimitTransform)
                       : m_Lines.back()->Position().y - LineHeight(m_Lines.back()));
    m_IsScrolling = m_IsAutoScroll;
}

void Credits::FlushCredits()
{
    m_IsScrolling = m_IsAutoMoving = m_IsDragging = false;
    for (const Ref<SceneObject>& line : std::exchange(m_Lines, {}))
        DestroyNow(line);
    m_CreditsInfoNextIndex = 0;
}

// A heading keeps away from what stands above it.
void Credits::AddLine(float height)
{
    const CreditsInfo& entry = m_CreditsInfoList[m_CreditsInfoNextIndex++];
    const Ref<SceneObject> line = MakeLine(entry);
    // A heading 30 high that would stand at 180 is put at 150. The line has to be made first, as
    // its height is measured from it.
    PlaceAtHeight(line, entry.m_TextType == TextType::HEADING && !m_Lines.empty() ? height - LineHeight(line) : height);
    m_Lines.push_back(line);
}

Ref<SceneObject> Credits::MakeLine(const CreditsInfo& entry)
{
    const bool isImage = entry.m_TextType == TextType::IMAGE;
    const Ref<SceneObject> line = Instantiate(isImage ? m_ImageObjects[entry.m_ImageIndex] : m_CreditsTextLineObj, Ref(Owner()));
    line->SetLocalPosition({});
    line->SetLayer(Owner()->Layer());
    const Ref<Renderer> renderer = line->Get<Renderer>();
    if (const Ref<TextMesh> text = Cast<TextMesh>(renderer))
    {
        const float sizes[] = {m_SectionNameTextSize, m_HeadingTextSize, m_NameTextSize, m_CopyrightTextSize};
        text->SetCharacterSize(sizes[int(entry.m_TextType)]);
        text->SetText(entry.m_Text);
        text->OwnMaterial()->SetColour(m_TextColor);
    }
    const Bounds bounds = renderer->LocalBounds();
    const Ref<BoxCollider> box = line->AddComponent<BoxCollider>();
    box->SetCentre(bounds.Centre());
    // A picture's box is a fifth higher than the picture, which leaves a gap before the next line,
    // since LineHeight measures the box.
    box->SetSize(bounds.Size() * Vector3{1, isImage ? 1.2f : 1, 1});
    const Ref<Material> material = renderer->OwnMaterial();
    material->SetShader(isImage ? m_ClippingImageShader : m_ClippingTextMeshShader);
    // Read once for each line, so moving the limits later doesn't change where existing lines are
    // cut off.
    material->SetNumber("_PositionTop", Height(m_TopClipLimitTransform));
    material->SetNumber("_PositionBottom", Height(m_BottomClipLimitTransform));
    return line;
}

void Credits::MoveLines(float distance)
{
    for (const Ref<SceneObject>& line : m_Lines)
        PlaceAtHeight(line, line->Position().y + distance);
}

void Credits::Roll()
{
    // At most one line leaves in a frame, and a new one takes its place while entries are left.
    // After the last entry the lines run out one by one until none remains.
    if (!m_Lines.empty() && m_Lines.front()->Position().y > Height(m_TopLimitTransform))
    {
        if (m_CreditsInfoNextIndex < m_CreditsInfoList.size())
        {
            const float last = m_Lines.back()->Position().y;
            // The line is put at the height of the last one just to be measured, then moved down
            // by one and a half times its own height: from 100 to 70 if it is 20 high. This also
            // replaces the gap that AddLine gives a heading.
            AddLine(last);
            PlaceAtHeight(m_Lines.back(), last - 1.5f * LineHeight(m_Lines.back()));
        }
        DestroyNow(m_Lines.front());
        m_Lines.pop_front();
    }
    if (m_Lines.empty())
        EndRoll();
    else
        MoveLines(m_ScrollSpeed * FrameTime());
}

void Credits::EndRoll()
{
    m_IsScrolling = false;
    // Taken out before the call, so the callback may start the credits anew without replacing the
    // function that is running.
    const std::function<void()> onCreditsOver = std::exchange(m_OnCreditsOver, nullptr);
    if (onCreditsOver)
        onCreditsOver();
    // Without entries a loop would end again in the next frame and call back without pause.
    if (m_IsLooping && !m_CreditsInfoList.empty())
        StartCredits(onCreditsOver);
}

void Credits::OnFrame()
{
    if (m_IsScrolling)
        return Roll();
    if (!m_IsAutoMoving)
        return;
    // A push dies down by 400 a second in either direction: -100 becomes -60 after a tenth of a
    // second, and the lines move by -6. Once it is used up, the steady roll takes over if there is
    // one.
    const float slower = std::abs(m_DragSpeed) - DECELERATION * FrameTime();
    m_DragSpeed = slower > 0 ? std::copysign(slower, m_DragSpeed) : 0;
    m_IsAutoMoving = slower > 0;
    m_IsScrolling = !m_IsAutoMoving && m_IsAutoScroll;
    MoveLines(m_DragSpeed * FrameTime());
}

// Under the finger

void Credits::OnStart() { m_Touch.RegisterTouchComponent(m_TouchPriority); }

void Credits::OnDestroy()
{
    m_Touch.UnregisterTouchComponent();
    Super::OnDestroy();
}

float Credits::FingerHeight(const TouchEvent& event)
{
    // In the units of the world, so that the way of the finger can be added to the heights of the
    // lines as it is.
    return CameraManager::Instance()->GUICamera()->ScreenToWorld({event.m_Position.x, event.m_Position.y, 0}).y;
}

bool Credits::OnTouchBegan(const TouchEvent& event)
{
    m_IsScrolling = m_IsAutoMoving = m_IsDragging = false;
    m_DragSpeed = 0;
    m_LastTouchPlace = FingerHeight(event);
    return true;
}

void Credits::OnTouchMoved(const TouchEvent& event)
{
    const float place = FingerHeight(event);
    const float way = place - m_LastTouchPlace;
    // The last place isn't renewed here, so small steps add up: after 6 and another 6 the way is
    // 12 and the drag begins.
    if (!m_IsDragging && std::abs(way) <= MOVEMENT_TRIGGER)
        return;
    const float time = float(GameTime() - std::exchange(m_LastTouchTime, GameTime()));
    m_LastTouchPlace = place;
    // The first step of a drag only sets place and time. The time kept until now belongs to an
    // earlier drag and would give a wrong speed.
    if (!std::exchange(m_IsDragging, true))
        return;
    // Two events at the same time leave the speed as it was, which avoids dividing by zero. A way
    // of 30 in 0.05 seconds would be 600 and is cut to 300.
    if (time > 0)
        m_DragSpeed = std::clamp(way / time, -MAX_SPEED, MAX_SPEED);
    MoveLines(way);
}

void Credits::OnTouchEnded(const TouchEvent&)
{
    m_IsDragging = false;
    // A finger that was slower than this gives no push, and the lines stand still or go back to
    // rolling by themselves.
    m_IsAutoMoving = std::abs(m_DragSpeed) > AUTO_MOVE_SPEED_TRIGGER;
    m_IsScrolling = !m_IsAutoMoving && m_IsAutoScroll;
}
}
