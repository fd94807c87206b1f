#pragma once

#include "engine/Engine.h"
#include "engine/canvas/GridLayoutGroup.h"

// Small components that fit a canvas screen to its device.

namespace game
{
// Makes the cells of the grid on its object as large as a fixed number of columns allows.
class GridLayoutGroupScaler : public CanvasBehaviour
{
    ENGINE_CLASS(GridLayoutGroupScaler, CanvasBehaviour)

public:
    void UpdateCellSize();

protected:
    void OnEnable() override;
    // The grid is as before then.
    void OnDisable() override;
    void OnRectChanged() override { UpdateCellSize(); }

private:
    Ref<RectTransform> m_ParentRectTransform;

    Vector2 m_InitialCellSize, m_InitialSpacing;
};

enum class eScreenShape
{
    LANDSCAPE,
    PORTRAIT,
};

// Scales its object on screens of one shape. A square one is of neither.
class OrientationSpecificScaler : public Component
{
    ENGINE_CLASS(OrientationSpecificScaler, Component)

public:
    static bool IsEqualToScreenOrientation(eScreenShape shape, Vector2 screen);

protected:
    void OnCreate() override;

private:
    eScreenShape m_Orientation = eScreenShape::LANDSCAPE;
    Vector3 m_Scale{1, 1, 1};
};

// Keeps its rectangle free of notches and round corners, and in the middle.
class SafeAreaPadding : public Component
{
    ENGINE_CLASS(SafeAreaPadding, Component)

public:
    static void ApplyPadding(Ref<RectTransform> rect);

protected:
    void OnCreate() override { ApplyPadding(RectOf(Owner())); }
};
}
