/*
 * Declares a component with many kinds of field, so that one template can be read and compared
 * value by value. Its functions and hook only count or store what reached them, which lets tests
 * see which object was called.
 */
#pragma once

#include "engine/Engine.h"
#include "engine/base/Gradient.h"
#include "engine/base/Rect.h"
#include "engine/resources/Calls.h"
#include "engine/scene/Layers.h"
#include "tests/engine/sample/Sound.h"

namespace game
{
enum class eSeason
{
    NONE = -1,
    WINTER,
    // The gap before 5 leaves numbers such as 3 without a name.
    SUMMER = 5,
    ANY = 1 << 20,
};

struct sPicture
{
    std::string m_Name;
    Ref<SceneObject> m_Frame;
    // Absent from the record's list, so it is derived from m_Name once the fields are set:
    // "Bridge" gives 6.
    int m_Length = 0;
    ENGINE_RECORD(m_Name, m_Frame)

    void OnFieldsSet() { m_Length = int(m_Name.size()); }
};

// Has a stored field of every kind.
class Album : public Component
{
    ENGINE_CLASS(Album, Component)

public:
    bool m_IsOpen = false;
    int m_Pages = 3;
    std::uint8_t m_Small = 0;
    double m_Price = 0;
    std::string m_Title = "Album";
    std::optional<std::string> m_Subtitle;
    Vector2 m_Size;
    Vector4 m_Border;
    Quaternion m_Turn;
    Rect m_Window;
    Colour m_Colour;
    Colour32 m_Ink;
    Gradient m_Sky;
    eSeason m_Season = eSeason::NONE;
    std::vector<eSeason> m_Seasons;
    LayerSet m_Layers;
    std::vector<bool> m_Marks;
    std::array<int, 2> m_Range{};
    std::map<std::string, sPicture> m_Pictures;
    std::map<eSeason, Ref<Sound>> m_Songs;
    std::unordered_map<int, std::vector<float>> m_Rows;
    std::vector<sPicture> m_List;
    Ref<Album> m_Next;
    Ref<Sound> m_Song;
    Held<Sound> m_Held;
    Ref<SceneObject> m_Template;
    Calls<> m_Opened;
    Calls<Vector2> m_Swiped;

    void Open() { ++m_OpenCount; }
    void OnSwiped(Vector2 way) { m_Way = way; }
    void SetTitle(const std::string& title) { m_Title = title; }

    // None of these three is listed as a field, so files can't set them.
    int m_OpenCount = 0;
    int m_FieldsSetCount = 0;
    Vector2 m_Way;

protected:
    void OnFieldsSet() override { ++m_FieldsSetCount; }
};
}
