#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/render/MeshRenderer.h"
#include "ui/toolkit/PUIImage.h"
#include "ui/toolkit/PUIText.h"

// Small things on the card with the maker's other games.

namespace game
{
// "AD", on a band that grows with the word.
class UILocalizedAdText : public Component
{
    ENGINE_CLASS(UILocalizedAdText, Component)

public:
    void UpdateAdText() const;

protected:
    void OnCreate() override;

private:
    Ref<PUIText> m_AdText;
    Ref<PUIImage> m_AdTextColorFill;
    // From the band to the left edge, without a word.
    float m_RectLength = 0;
};

// Lets a picture come up softly.
class UIImageAlpha : public Component
{
    ENGINE_CLASS(UIImageAlpha, Component)

public:
    void StartFadeIn();

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    Routine FadeIn();

    Ref<Image> m_TargetImage;
    float m_StartAlpha = 0, m_EndAlpha = 1;
    // The lower, the faster.
    float m_Speed = 3;
    Colour m_StartColor = WHITE;
};

// A light runs over a key now and then.
class UIShineEffect : public Component
{
    ENGINE_CLASS(UIShineEffect, Component)

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Routine Shine();
    void SetNumber(const char* name, float number) const;

    Ref<Image> m_Renderer;
    float m_ShiningTime = 0.5f, m_ShineLocation = 0.2f, m_ShineWidth = 0.2f;
    Held<Material> m_Material;
};

// The card's headline as a picture, in the player's language.
class UIMorePemboHeader : public Component
{
    ENGINE_CLASS(UIMorePemboHeader, Component)

public:
    void SetLocalizedHeader() const;
    void ToggleUI(bool isShown) const { m_HeaderImage->SetEnabled(isShown); }

private:
    Ref<PUIImage> m_HeaderImage;
};

// On upright screens: makes room for one game.
class UIContentContainer : public Component
{
    ENGINE_CLASS(UIContentContainer, Component)

public:
    void AdjustPanelHeight(float offset) const { AddToHeight(m_PanelTransform, offset); }
    void AdjustBlurbPosition(float offset) const { AddToHeight(m_BlurbTransform, offset); }

private:
    static void AddToHeight(Ref<RectTransform> rect, float offset);

    Ref<RectTransform> m_PanelTransform, m_BlurbTransform;
};

// Leaves room below a list that isn't alone.
class UIResizeScrollRect : public Component
{
    ENGINE_CLASS(UIResizeScrollRect, Component)

protected:
    void OnStart() override;

private:
    Ref<RectTransform> m_ScrollRect;
};
}
