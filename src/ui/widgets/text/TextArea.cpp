/*
 * Lays a text out token by token on line objects. Build clears the old lines and cuts the text at
 * spaces and line feeds; AddToken turns a token into a new line, a picture or a word. Words and
 * pictures go on the last line at m_Cursor, which then moves on by their width and a space. Their
 * heights come from m_LineCount, as the line objects themselves are all made at height 0.
 */
#include "ui/widgets/text/TextArea.h"

#include "engine/physics/Collider.h"
#include "localization/GetLocalizedText.h"
#include "ui/widgets/text/TextSizeCalculator.h"

namespace game
{
ENGINE_FIELDS(TextArea, defaultText, m_CharacterSize, m_LetterColor, m_LineHeight, boldTextOffset, m_TextObjects, m_AlignCenter,
              m_TextObjectOffsetY, m_ClippingTextMeshShader, m_ClippingImageShader, m_ClippingShaderTop, m_ClippingShaderBottom,
              m_NormalTextTemplate, m_BoldTextTemplate, m_TextBounds)
ENGINE_FIELDS(LocalizedTextArea, localizedKey)

void TextArea::OnCreate()
{
    m_WordSpacing = TextSizeCalculator(m_NormalTextTemplate).GetTextWidth(" ") * std::abs(m_NormalTextTemplate->Owner()->Scale().x);
    LoadDefaultText();
    Build();

    // What can be touched is as high as the text.
    const Ref<BoxCollider> box = Get<BoxCollider>();
    // Needs the line count from Build. With a line height of 50 and 3 lines the box is 200 high
    // and centred at -50, so it reaches from 50 to -150.
    const float height = GetFlowTextHeight();
    box->SetSize({2 * HalfWidth(), height, box->Size().z});
    box->SetCentre({box->Centre().x, m_LineHeight - height / 2, box->Centre().z});
}

void LocalizedTextArea::LoadDefaultText() { m_Text = GetLocalizedText(localizedKey, defaultText); }

void TextArea::SetText(const std::string& text)
{
    m_Text = text;
    Build();
}

float TextArea::HalfWidth() const { return m_TextBounds->WorldBounds().Extents().x; }

void TextArea::Clear()
{
    // They go with their lines otherwise.
    for (const Ref<SceneObject>& picture : m_TextObjects)
        picture->AttachKeepingLocal(Owner());
    for (const Ref<SceneObject>& line : std::exchange(m_Lines, {}))
        Destroy(line);
    m_LineCount = 0;
}

void TextArea::Build()
{
    Clear();
    NewLine();
    std::string_view rest = m_Text;
    while (true)
    {
        // Two separators in a row give an empty token, which goes on to AddWord as an empty word.
        const std::size_t end = std::min(rest.find_first_of(" \n"), rest.size());
        AddToken(rest.substr(0, end));
        if (end == rest.size())
            break;
        rest.remove_prefix(end + 1);
    }
    if (m_AlignCenter)
        AlignCenter();
}

void TextArea::NewLine(float indentation)
{
    const Ref<SceneObject> line = World::Current().Create("Line" + std::to_string(-m_LineCount), Owner());
    line->SetLocalPosition({-HalfWidth(), 0, 0});
    m_Lines.push_back(line);
    ++m_LineCount;
    m_Cursor = 0;
    // Holds for this line alone, so a paragraph set in by "^" goes on with GetLineBreakIndentation
    // after a break.
    m_Indentation = indentation;
}

void TextArea::AddToken(std::string_view token)
{
    // The rest of the token is dropped, so a word needs a space after the "/".
    if (token.starts_with('/'))
        return NewLine();
    if (token.starts_with('^'))
    {
        token.remove_prefix(1);
        m_Indentation = 4 * m_WordSpacing;
    }
    // A number without a picture falls through and is shown as a word. Further digits are ignored:
    // "#12" is picture 1.
    if (token.size() > 1 && token[0] == '#' && token[1] >= '0' && token[1] <= '9' && std::size_t(token[1] - '0') < m_TextObjects.size())
        return AddPicture(m_TextObjects[token[1] - '0']);
    const bool isBold = token.starts_with('@');
    AddWord(token.substr(isBold), isBold);
}

void TextArea::AddPicture(Ref<SceneObject> picture)
{
    Bounds bounds;
    for (const Ref<Renderer>& renderer : picture->GetAllBelow<Renderer>(true))
    {
        bounds.Add(renderer->WorldBounds());
        Clip(*renderer, m_ClippingImageShader);
    }
    picture->AttachKeepingWorld(m_Lines.back());
    // Half the width is added so that a picture with its origin in the middle begins at the
    // cursor. No width is checked here; a picture doesn't break the line.
    picture->SetLocalPosition(
        {m_Cursor + bounds.Extents().x + m_Indentation, m_LineHeight * float(1 - m_LineCount) + m_TextObjectOffsetY, 0});
    m_Cursor += m_WordSpacing + bounds.Size().x;
}

void TextArea::AddWord(std::string_view word, bool isBold)
{
    const Ref<TextMesh> text = Instantiate(isBold ? m_BoldTextTemplate : m_NormalTextTemplate, m_Lines.back());
    text->SetColour(m_LetterColor);
    text->SetText(std::string(word));
    text->Owner()->SetLocalScale({m_CharacterSize, m_CharacterSize, m_CharacterSize});
    const float width = m_WordSpacing + text->WorldBounds().Size().x;
    // The space behind counts: with 100 to fill and no indentation, a cursor at 60, a word of 38
    // and a space of 4 make 102 and break. The word was made on the old line, so it moves over; it
    // isn't measured again.
    if (m_Indentation + m_Cursor + width > 2 * HalfWidth())
    {
        NewLine(GetLineBreakIndentation());
        text->Owner()->AttachKeepingLocal(m_Lines.back());
    }
    const Vector3 offset = isBold ? boldTextOffset : Vector3();
    text->Owner()->SetLocalPosition(Vector3{m_Cursor + m_Indentation, m_LineHeight * float(1 - m_LineCount), 0} + offset);
    text->Owner()->SetLocalAngles({});
    m_Cursor += width + offset.x;
    Clip(*text, m_ClippingTextMeshShader);
}

void TextArea::Clip(Renderer& renderer, const std::string& shader) const
{
    if (shader.empty())
        return;
    const Ref<Material> material = renderer.OwnMaterial();
    if (!material)
        return;
    material->SetShader(shader);
    // The heights are read here once, so a later move of either object shows after the next Build.
    // Both must be set where a shader is named.
    material->SetNumber("_PositionTop", m_ClippingShaderTop->Position().y);
    material->SetNumber("_PositionBottom", m_ClippingShaderBottom->Position().y);
}

void TextArea::AlignCenter() const
{
    const float middle = Owner()->Position().x - HalfWidth();
    for (const Ref<SceneObject>& line : m_Lines)
    {
        Bounds bounds;
        for (const Ref<Renderer>& renderer : line->GetAllBelow<Renderer>())
            bounds.Add(renderer->WorldBounds());
        // A line without renderers has no centre to move.
        if (!bounds.IsEmpty())
            line->SetPosition(line->Position() + Vector3{middle - bounds.Centre().x, 0, 0});
    }
}
}
