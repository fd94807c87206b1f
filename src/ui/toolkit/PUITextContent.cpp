/*
 * Splits a text at its line breaks and fills the object with pooled children, a picture or a text
 * for each line. New content first releases the pooled objects below it and at the end forces a
 * rebuild of the layout. The end of a layout comes in through CanvasElementEvents and is passed
 * on, only while this is enabled.
 */
#include "ui/toolkit/PUITextContent.h"

#include "core/pools/SceneObjectPoolTag.h"

#include <regex>

namespace game
{
ENGINE_FIELDS(PUITextContent, m_TextAlignment, m_FontData, m_ImagePool, m_TextPool)

namespace
{
// The path of the picture in a line, if there is one. Its length has a limit: the search goes a step deeper with each character.
std::optional<std::string> FindPicture(const std::string& line)
{
    static const std::regex s_Picture(R"re(<img src=["']([^"']{0,255})["']\s{0,9}/>)re", std::regex::icase);
    std::smatch found;
    // The quick look for '<' spares plain lines the regular expression.
    return line.find('<') != line.npos && std::regex_search(line, found, s_Picture) ? std::optional(found.str(1)) : std::nullopt;
}
}

void PUITextContent::OnCreate()
{
    m_CanvasElementEvents = Owner()->GetOrAdd<CanvasElementEvents>();
    SetFontData(m_FontData);
}

void PUITextContent::OnEnable() { m_CanvasElementEvents->LayoutCompleted.AddOnce(this, &PUITextContent::OnLayoutCompleted); }

void PUITextContent::OnDisable()
{
    if (m_CanvasElementEvents)
        m_CanvasElementEvents->LayoutCompleted.Remove(this, &PUITextContent::OnLayoutCompleted);
}

void PUITextContent::SetFontData(sFontData data)
{
    // The alignment is this component's own; the one in the given data is overwritten.
    data.m_Alignment = m_TextAlignment;
    m_FontData = std::move(data);
    if (m_TextPool)
        m_TextPool->SetFontData(m_FontData);
}

// Content

void PUITextContent::SetContent(const std::string& value)
{
    ClearExistingContent();
    // "a\n\nb" gives three lines, the middle one empty. After the last line end is npos, which
    // stops the loop before the wrapped begin is used.
    for (std::size_t begin = 0, end = 0; end != value.npos && !value.empty(); begin = end + 1)
    {
        end = value.find('\n', begin);
        const std::string line = value.substr(begin, end - begin);
        if (const auto picture = FindPicture(line))
            AddChildImage(LoadTexture(*picture));
        else
            AddChildText(line);
    }
    if (m_CanvasElementEvents)
        m_CanvasElementEvents->ForceRebuild();
}

void PUITextContent::ClearExistingContent()
{
    for (const Ref<SceneObjectPoolTag>& tag : Owner()->GetAllBelow<SceneObjectPoolTag>(true))
        tag->Release();
}

void PUITextContent::AddChildText(const std::string& text)
{
    if (!m_TextPool)
        return;
    const Ref<SceneObject> child = m_TextPool->Get();
    child->AttachKeepingLocal(Owner());
    child->Get<PUIText>()->SetValue(text);
}

void PUITextContent::AddChildImage(Ref<Texture> picture)
{
    // A mark whose picture can't be loaded leaves no child at all, not even its text.
    if (!m_ImagePool || !picture)
        return;
    const Ref<SceneObject> child = m_ImagePool->Get();
    child->SetName(picture->Name());
    child->AttachKeepingLocal(Owner());
    child->Get<PUIImage>()->SetTexture(picture);
}

Ref<Texture> PUITextContent::LoadTexture(const std::string& path)
{
    // "Canvas/Icons/Tick.png" is loaded as "Canvas/Icons/Tick".
    return path.empty() ? nullptr : Load<Texture>(std::filesystem::path(path).replace_extension().generic_string());
}
}
