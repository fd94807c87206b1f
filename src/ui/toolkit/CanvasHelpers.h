#pragma once

#include "core/touch/SecondTap.h"
#include "core/touch/TouchBlocker.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/ScrollView.h"
#include "ui/toolkit/PUIButton.h"

// Small things that canvas screens are made with.

namespace game
{
class PUIMask : public Mask, public IPUIElement
{
    ENGINE_CLASS(PUIMask, Mask)
};

class PUIRectMask2D : public RectMask, public IPUIElement
{
    ENGINE_CLASS(PUIRectMask2D, RectMask)
};

class PUIScrollRect : public ScrollView, public IPUIElement
{
    ENGINE_CLASS(PUIScrollRect, ScrollView)
};

// Keeps fingers from the toys behind its rectangle. The box collider on its object gets the size.
class PUITouchBlocker : public TouchBlocker
{
    ENGINE_CLASS(PUITouchBlocker, TouchBlocker)

protected:
    void OnCreate() override { MatchSize(); }
    void OnRectChanged() override { MatchSize(); }

private:
    void MatchSize();
};

// All that lies beside a card. A tap there closes it, but not the second one of two that have opened it.
class BesideCardButton : public PUIButton
{
    ENGINE_CLASS(BesideCardButton, PUIButton)

public:
    void OnPointerClick(sPointer& pointer) override;

protected:
    void OnEnable() override;

private:
    SecondTap m_SecondTap;
};

// Lets its canvas fill the picture of one of the app's cameras.
class PemboUICanvasSetup : public Component
{
    ENGINE_CLASS(PemboUICanvasSetup, Component)

public:
    enum class eCameraTypes
    {
        MAIN,
        GUI,
    };

protected:
    void OnEnable() override;

private:
    eCameraTypes m_CameraToAttachTo = eCameraTypes::MAIN;
};
}
