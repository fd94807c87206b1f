/*
 * Drives small parts of the card that don't depend on each other: a band behind a word, a fading
 * picture, a light running over a key, a headline picture, and the room given to panels and lists.
 * The band and the fade remember their starting values in OnCreate and work from them later. The
 * fade and the light are routines that move on by one step a frame.
 */
#include "news/hub/widgets/CardWidgets.h"

#include "engine/data/Characters.h"
#include "news/catalogue/PemboNetworkContentProvider.h"
#include "news/hub/configuration/LocalizedHeaderRequest.h"

namespace game
{
ENGINE_FIELDS(UILocalizedAdText, m_AdText, m_AdTextColorFill)
ENGINE_FIELDS(UIImageAlpha, m_TargetImage, m_StartAlpha, m_EndAlpha, m_Speed)
ENGINE_FIELDS(UIShineEffect, m_Renderer, m_ShiningTime, m_ShineLocation, m_ShineWidth)
ENGINE_FIELDS(UIMorePemboHeader, m_HeaderImage)
ENGINE_FIELDS(UIContentContainer, m_PanelTransform, m_BlurbTransform)
ENGINE_FIELDS(UIResizeScrollRect, m_ScrollRect)

// The word

void UILocalizedAdText::OnCreate()
{
    // The left offset as it was laid out. UpdateAdText starts from it each time, so repeated calls
    // don't add up.
    if (m_AdTextColorFill)
        m_RectLength = RectOf(m_AdTextColorFill->Owner())->OffsetMin().x;
}

void UILocalizedAdText::UpdateAdText() const
{
    // Of a letter.
    constexpr float WIDTH = 12 / 2.0f;
    if (!m_AdText || !m_AdTextColorFill)
        return;
    const Ref<RectTransform> fill = RectOf(m_AdTextColorFill->Owner());
    // The length comes from ToCharacters, not from the string's size in bytes. Each letter moves
    // the left edge by 6: with "AD" and a length of 40 it goes to 28.
    fill->SetOffsetMin({m_RectLength - float(ToCharacters(m_AdText->GetText()).size()) * WIDTH, fill->OffsetMin().y});
}

// Fading

void UIImageAlpha::OnCreate()
{
    if (m_TargetImage)
        m_StartColor = m_TargetImage->GetColour();
}

void UIImageAlpha::OnDisable()
{
    // A picture that is disabled halfway through its fade gets its remembered colour back.
    if (m_TargetImage)
        m_TargetImage->SetColour(m_StartColor);
}

void UIImageAlpha::StartFadeIn()
{
    if (!m_TargetImage)
        return;
    m_StartColor = m_TargetImage->GetColour();
    // Two fades at once would overwrite each other's alpha.
    StopRoutines();
    Start(FadeIn());
}

// It comes nearer and nearer to its end, and would never be there.
Routine UIImageAlpha::FadeIn()
{
    constexpr float NEAR = 0.01f;
    float alpha = m_StartAlpha;
    while (m_EndAlpha - alpha > NEAR)
    {
        m_TargetImage->SetColour(m_StartColor.WithAlpha(alpha));
        co_yield NextFrame();
        // Each frame covers a share of what is left. With a speed of 3 and a frame of 0.03 seconds
        // the share is about 0.01, so from 0 towards 1 alpha goes to 0.01, then to 0.0199.
        alpha = Lerp(alpha, m_EndAlpha, std::sin(FrameTime() / m_Speed));
    }
    // Closes the last gap of at most 0.01. If the start isn't below the end, the loop is skipped
    // and the end is set at once.
    m_TargetImage->SetColour(m_StartColor.WithAlpha(m_EndAlpha));
}

// The light

void UIShineEffect::SetNumber(const char* name, float number) const
{
    if (m_Material)
        m_Material->SetNumber(name, number);
}

void UIShineEffect::OnCreate()
{
    // The numbers are set on a copy, so that only this picture's light moves. Without a picture or
    // material m_Material stays empty, and SetNumber does nothing.
    if (const Ref<Material> shown = m_Renderer ? m_Renderer->GetMaterial() : Ref<Material>())
        m_Renderer->SetMaterial(m_Material = shown->Copy());
    SetNumber("_ShineLocation", m_ShineLocation);
    SetNumber("_ShineWidth", m_ShineWidth);
}

void UIShineEffect::OnStart() { Start(Shine()); }

Routine UIShineEffect::Shine()
{
    constexpr float PAUSE = 3, END = 1.5f;
    while (true)
    {
        co_yield Seconds(PAUSE);
        for (float time = 0; time <= m_ShiningTime;)
        {
            time += FrameTime();
            // At 0.1 seconds a frame and a shining time of 0.5, the light stands at 0.3, 0.6 and
            // so on up to 1.5. The limit of 1 keeps a long last frame from going past the end.
            SetNumber("_ShineLocation", Lerp(0.0f, END, std::min(time / m_ShiningTime, 1.0f)));
            co_yield NextFrame();
        }
        SetNumber("_ShineLocation", m_ShineLocation);
    }
}

// The headline

void UIMorePemboHeader::SetLocalizedHeader() const
{
    const std::string& headline = LocalizedHeaderRequest::HeaderRemoteURL();
    if (!m_HeaderImage || headline.empty())
        return;
    // Without a picture from the provider, the one already shown stays.
    if (const Held<Texture> picture = PemboNetworkContentProvider::Instance()->GetTextureForRemoteURI(headline))
        m_HeaderImage->SetTexture(picture);
}

// Room

void UIContentContainer::AddToHeight(Ref<RectTransform> rect, float offset) { rect->SetSizeDelta(rect->SizeDelta() + Vector2{0, offset}); }

void UIResizeScrollRect::OnStart()
{
    constexpr float ROOM = -275;
    const Ref<SceneObject> parent = Owner()->Parent();
    // The parent's children include this object itself, so two of them mean that it has a
    // neighbour.
    if (parent && parent->ChildCount() >= 2)
        m_ScrollRect->SetOffsetMin({m_ScrollRect->OffsetMin().x, ROOM});
}
}
