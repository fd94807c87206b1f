#pragma once

#include "ui/toolkit/CanvasElementEvents.h"
#include "ui/toolkit/ContentPools.h"

namespace game
{
// A long text that is laid out below its object, a line to a child. A line with a mark such as <img src="Canvas/Icons/Tick.png"/> is
// that picture, and nothing else.
class PUITextContent : public Component
{
    ENGINE_CLASS(PUITextContent, Component)

public:
    // Everything that was set has its size. Heard by whoever shows it, such as a card that grows with it.
    Event<> LayoutCompleted;

    // The empty text clears it.
    void SetContent(const std::string& value);
    // How its lines look that are made from now on.
    void SetFontData(sFontData data);

    // By the path of the packaged picture, with any ending. None when there is no such picture.
    static Ref<Texture> LoadTexture(const std::string& path);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ClearExistingContent();
    void AddChildText(const std::string& text);
    void AddChildImage(Ref<Texture> picture);
    void OnLayoutCompleted() { LayoutCompleted.Raise(); }

    eTextAnchor m_TextAlignment = eTextAnchor::MIDDLE_CENTER;
    sFontData m_FontData;
    Ref<PUIImagePool> m_ImagePool;
    Ref<PUITextPool> m_TextPool;

    Ref<CanvasElementEvents> m_CanvasElementEvents;
};
}
