#pragma once

#include "core/touch/TouchableComponent.h"
#include "engine/base/Colour.h"
#include "engine/scene/World.h"

#include <deque>
#include <functional>

namespace game
{
// Who made the game, as lines and pictures that move upwards. A finger can pull them and give them a push. It makes a few lines at a
// time: a new one comes below the last when the first has left. All heights are those of the world.
class Credits : public Component, public ITouchable
{
    ENGINE_CLASS(Credits, Component)

public:
    enum class TextType
    {
        SECTION_TITLE,
        HEADING,
        NAME,
        COPYRIGHT,
        IMAGE,
    };

    // One line, or a picture by its place among them.
    struct CreditsInfo
    {
        std::string m_Text;
        int m_ImageIndex = 0;
        TextType m_TextType = TextType::NAME;
    };

    // Calls back whenever all lines have gone by.
    void StartCredits(std::function<void()> onCreditsOver);
    // Stops, and takes all lines away.
    void FlushCredits();

    static std::vector<CreditsInfo> ReadCredits(std::string_view xml);

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    // Counted in units of the controls, and in those for each second.
    static constexpr float MAX_SPEED = 300, MOVEMENT_TRIGGER = 10, AUTO_MOVE_SPEED_TRIGGER = 50, DECELERATION = 400;

    void ReadFile();
    bool CanShow(const CreditsInfo& entry) const;
    Ref<SceneObject> MakeLine(const CreditsInfo& entry);
    void AddLine(float height);
    void Roll();
    void EndRoll();
    void MoveLines(float distance);
    static float FingerHeight(const TouchEvent& event);

    // Below "XML/Credits/EN/".
    std::string m_FileName;
    Ref<SceneObject> m_CreditsTextLineObj;
    std::vector<Ref<SceneObject>> m_ImageObjects;
    // Lines come at the lower ones and go at the upper ones; between the others they are seen.
    Ref<SceneObject> m_TopLimitTransform, m_BottomLimitTransform, m_TopClipLimitTransform, m_BottomClipLimitTransform;
    float m_ScrollSpeed = 50;
    float m_SectionNameTextSize = 10, m_HeadingTextSize = 10, m_NameTextSize = 10, m_CopyrightTextSize = 10;
    Colour m_TextColor = WHITE;
    bool m_IsAutoScroll = false, m_IsLooping = false;
    std::string m_ClippingTextMeshShader = "Pembo Studios/Clipped Height 3D Text Shader";
    std::string m_ClippingImageShader = "Pembo Studios/Clip Height Alpha";
    eTouchPriority m_TouchPriority = eTouchPriority::INTERFACE6;
    // So many at once.
    int m_NumLinesToScroll = 100;

    bool m_IsLoaded = false;
    std::vector<CreditsInfo> m_CreditsInfoList;
    std::size_t m_CreditsInfoNextIndex = 0;
    // From the top.
    std::deque<Ref<SceneObject>> m_Lines;
    std::function<void()> m_OnCreditsOver;
    bool m_IsScrolling = false;

    TouchableComponent m_Touch{this, false};
    float m_LastTouchPlace = 0;
    double m_LastTouchTime = 0;
    bool m_IsDragging = false, m_IsAutoMoving = false;
    float m_DragSpeed = 0;
};
}
