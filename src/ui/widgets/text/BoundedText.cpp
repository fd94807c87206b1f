/*
 * Fits a text to its box, starting over from the default size each time. m_Text holds the wanted
 * text, m_CurrentText what the last fitting left on the mesh. UpdateText and OnLateFrame take in a
 * new text and call Refresh, which fits it and raises OnTextRefreshed.
 */
#include "ui/widgets/text/BoundedText.h"

#include "engine/physics/Collider.h"
#include "ui/widgets/text/LocalizedTextUtility.h"
#include "ui/widgets/text/TextSizeCalculator.h"

namespace game
{
ENGINE_FIELDS(BoundedText, m_IsMultiline, m_CharacterSizeMin, m_MultilineCharacterSizeStep, m_TextColor, m_IgnoreTextColor)

void BoundedText::Initialize()
{
    // Set before the work, since SetTextColor below calls Initialize again.
    if (std::exchange(m_IsInitialized, true))
        return;
    m_TextMesh = Get<TextMesh>();
    if (!m_TextMesh)
        return;
    m_DefaultCharacterSize = m_TextMesh->CharacterSize();
    m_Text = m_TextMesh->Text();
    Refresh();
    if (!m_IgnoreTextColor)
        SetTextColor(m_TextColor);
}

void BoundedText::SetTextColor(Colour colour)
{
    Initialize();
    m_TextColor = colour;
    if (m_TextMesh)
        m_TextMesh->SetColour(colour);
}

void BoundedText::UpdateText(const std::string& text)
{
    Initialize();
    // The fitted form is refused too, or its line breaks would become part of the wanted text.
    if (m_Text == text || text == m_CurrentText)
        return;
    m_Text = text;
    Refresh();
}

// Others may have set the text itself.
void BoundedText::OnLateFrame()
{
    if (!m_TextMesh || m_TextMesh->Text() == m_CurrentText)
        return;
    m_Text = m_TextMesh->Text();
    Refresh();
}

void BoundedText::Refresh()
{
    if (!m_TextMesh)
        return;
    // Fitting only shrinks, so a short text after a long one needs the full size back first.
    m_TextMesh->SetCharacterSize(m_DefaultCharacterSize);
    m_TextMesh->SetText(m_Text);
    if (const Ref<BoxCollider> collider = Get<BoxCollider>())
        Fit(collider->Size());
    m_CurrentText = m_TextMesh->Text();
    OnTextRefreshed.Raise();
}

void BoundedText::Fit(Vector3 size)
{
    const Vector2 box{std::abs(size.x), std::abs(size.y)};
    if (m_IsMultiline)
        FitLines(box);
    else
    {
        std::string line = m_Text;
        std::ranges::replace(line, '\n', ' ');
        m_TextMesh->SetText(line);
    }
    const float ratio = box.x / TextSizeCalculator(m_TextMesh).Width(), present = m_TextMesh->CharacterSize();
    // Box 6, width 8 and size 10 give 7.5. The inner minimum keeps the lower limit from enlarging
    // a text that is already smaller.
    if (ratio < 1)
        m_TextMesh->SetCharacterSize(std::max(present * ratio, std::min(m_CharacterSizeMin, present)));
}

void BoundedText::FitLines(Vector2 box)
{
    const TextSizeCalculator calculator(m_TextMesh);
    const auto breakLines = [&]
    { m_TextMesh->SetText(FormatMultiline(m_Text, box.x, [&](std::string_view part) { return calculator.GetTextWidth(part); })); };
    breakLines();
    while (box.y < calculator.Height() && m_TextMesh->CharacterSize() > m_CharacterSizeMin)
    {
        const float smaller = m_TextMesh->CharacterSize() - m_MultilineCharacterSizeStep;
        // From size 2 with step 0.5 and minimum 1.2 it goes to 1.5, then 1.2. A step of 0 would
        // never end the loop, so it goes straight to the minimum.
        m_TextMesh->SetCharacterSize(m_MultilineCharacterSizeStep > 0 ? std::max(smaller, m_CharacterSizeMin) : m_CharacterSizeMin);
        breakLines();
    }
}
}
