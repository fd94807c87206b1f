/*
 * Swaps font, size and place when the language changes. OnCreate keeps the original values, and
 * Apply reckons from them, not from what is shown, so that offsets and scales don't add up over
 * several changes. FindReplacement picks the font for both Apply and SetCharacterSize.
 */
#include "ui/widgets/text/LocalizedFontText.h"

#include "core/singletons/CoreServices.h"
#include "engine/text/TextMesh.h"
#include "localization/ILocalizationService.h"
#include "localization/LocalizedFont.h"
#include "ui/widgets/text/LocalizedText.h"

namespace game
{
ENGINE_FIELDS(LocalizedFontText)

void LocalizedFontText::OnCreate()
{
    m_TextMesh = Get<TextMesh>();
    if (!m_TextMesh)
        return;
    m_OriginalPosition = Owner()->LocalPosition();
    m_InitialFont = m_TextMesh->GetFont();
    m_InitialCharacterSize = m_TextMesh->CharacterSize();
    if (const Ref<BoundedText> bounded = Get<BoundedText>())
        m_InitialCharacterSizeMin = bounded->CharacterSizeMin();
    // Apply doesn't check the mesh; the return above also keeps the listener from being added
    // without one.
    Apply();
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.Add(this, &LocalizedFontText::OnLocaleUpdated);
}

void LocalizedFontText::OnDestroy()
{
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.Remove(this, &LocalizedFontText::OnLocaleUpdated);
}

void LocalizedFontText::OnLocaleUpdated(const Locale&)
{
    // Font and size come first, so that the new caption is fitted with them.
    Apply();
    if (const Ref<LocalizedText> text = Get<LocalizedText>())
        text->RefreshText();
}

// None where the text's own font can write the language.
const LocalizedFont* LocalizedFontText::FindReplacement() const
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->GetLocale() : std::nullopt;
    // Looked up by the initial font, since the mesh may already show a replacement.
    const LocalizedFont* const replacement = locale ? localization->GetFont(*locale, m_InitialFont) : nullptr;
    return replacement && replacement->m_Font ? replacement : nullptr;
}

void LocalizedFontText::SetCharacterSize(float characterSize)
{
    const LocalizedFont* const replacement = FindReplacement();
    if (!replacement || !m_TextMesh)
        return;
    const float size = replacement->m_Scale * characterSize;
    m_TextMesh->SetCharacterSize(size);
    if (const Ref<BoundedText> bounded = Get<BoundedText>())
    {
        // A scale of 0.8 and a size of 10 give 8 for both. With minimum and default equal,
        // BoundedText has no room to shrink the text.
        bounded->SetDefaultCharacterSize(size);
        bounded->SetCharacterSizeMin(size);
        bounded->Refresh();
    }
}

void LocalizedFontText::Apply()
{
    const LocalizedFont* const replacement = FindReplacement();
    const float scale = replacement ? replacement->m_Scale : 1;

    m_TextMesh->SetFont(replacement ? replacement->m_Font : m_InitialFont);
    m_TextMesh->SetCharacterSize(m_InitialCharacterSize * scale);
    Owner()->SetLocalPosition(replacement ? m_OriginalPosition + replacement->m_Offset : m_OriginalPosition);
    // BoundedText starts from its own default, which would undo the size set above. Before its
    // Initialize, Refresh does nothing, and Initialize then takes the scaled size from the mesh.
    if (const Ref<BoundedText> bounded = Get<BoundedText>())
    {
        bounded->SetDefaultCharacterSize(m_InitialCharacterSize * scale);
        bounded->SetCharacterSizeMin(m_InitialCharacterSizeMin * scale);
        bounded->Refresh();
    }
}
}
