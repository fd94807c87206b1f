#pragma once

#include "engine/Engine.h"

namespace game
{
class ColorRampBlendHandler;
class ScrollerTextureOffsetter;

// The room around the table. It travels with a layout from the main menu into the game scene and back.
class RoomEnvironmentHandler : public Component
{
    ENGINE_CLASS(RoomEnvironmentHandler, Component)

public:
    void SetDecorationVisibility(bool isVisible) { m_RoomDecorationContainer->SetActive(isVisible); }
    void SetRoomVisibility(bool isVisible) { Owner()->SetActive(isVisible); }
    // A room can also keep a table for whoever comes next; a second one is not taken. Layouts bring their own, so this game asks for none.
    void SetTableTransform(Ref<SceneObject> newTable);
    Ref<SceneObject> GetTableTransform(bool deReferenceAfterwards);
    // Lets the floor go with the tables of the main menu. None for a floor that stays.
    Ref<game::ScrollerTextureOffsetter> GetScrollerTextureOffsetter() const { return m_ScrollerTextureOffsetter; }

    // From behind its wall, where the eye of a show passes, the title would stand before the table.
    void ShowTitleTo(Vector3 eye) { m_Title->SetActive(Vector3::Dot(eye - m_Title->Position(), m_Title->Forward()) > 0); }

    // The light on its wall, which has the colours of a world.
    Ref<ColorRampBlendHandler> WallLight() const { return m_WallLight; }

private:
    Ref<game::ScrollerTextureOffsetter> m_ScrollerTextureOffsetter;
    Ref<SceneObject> m_RoomDecorationContainer, m_Title;
    Ref<ColorRampBlendHandler> m_WallLight;

    Ref<SceneObject> m_TableTransform;
};
}
