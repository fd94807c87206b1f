#pragma once

#include "settings/SettingsConfiguration.h"
#include "ui/toolkit/LayoutHelpers.h"
#include "ui/toolkit/PUIText.h"

// Small components that fit a notice to its device and language.

namespace game
{
// Shows the sign of the board that has rated the game, where the settings say so.
class ESRBTag : public Component
{
    ENGINE_CLASS(ESRBTag, Component)

public:
    void UpdateTag();

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnConfigurationUpdated(Ref<SettingsConfiguration>) { UpdateTag(); }

    Ref<RectTransform> m_Tag;
};

// Gives a text other sizes in some languages, once.
class AdjustTextBasedOnLocale : public Component
{
    ENGINE_CLASS(AdjustTextBasedOnLocale, Component)

public:
    struct TextOverrideData
    {
        int FontSize = 0, MinTextSize = 0, MaxTextSize = 0;
        eScreenShape Orientation = eScreenShape::LANDSCAPE;
        std::string LocaleId;
        ENGINE_RECORD(FontSize, MinTextSize, MaxTextSize, Orientation, LocaleId)
    };

    // A square screen counts as a wide one.
    static bool DeviceOrientationMatches(eScreenShape shape, Vector2 screen)
    {
        return (shape == eScreenShape::PORTRAIT) == (screen.x < screen.y);
    }

protected:
    void OnCreate() override;

private:
    Ref<PUIText> _textToAdjust;
    // The first that fits counts.
    std::vector<TextOverrideData> _overrideData;
};

// Grows with how narrow an upright screen is.
class AspectRatioHeightScaler : public Component
{
    ENGINE_CLASS(AspectRatioHeightScaler, Component)

public:
    static Vector2 Scale(Vector2 size, Vector2 screen) { return screen.x < screen.y ? Vector2{0, size.y * screen.y / screen.x} : size; }

protected:
    void OnCreate() override;
};

// Keeps its height at a part of another one's.
class RelativeHeightScaler : public CanvasBehaviour
{
    ENGINE_CLASS(RelativeHeightScaler, CanvasBehaviour)

public:
    // Takes the part that it has now.
    void CacheCurrentValues();

protected:
    void OnRectChanged() override;

private:
    Ref<RectTransform> m_ContainerRect;
    float m_PercentOfContainer = 0;
};

// As high as what it hangs below.
class UIScaleToParent : public CanvasBehaviour
{
    ENGINE_CLASS(UIScaleToParent, CanvasBehaviour)

protected:
    void OnRectChanged() override;
};
}
