#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"

namespace engine
{
class BoxCollider;
class Renderer;
class TextMesh;
}

namespace game
{
// Sets a long text in a box of the 3D screens, word by word, so that some can be bold and pictures stand between them. In the text,
// "/" begins a new line, "^" a paragraph that is set in, "@" a bold word, and "#0" to "#9" stand for pictures.
class TextArea : public Component
{
    ENGINE_CLASS(TextArea, Component)

public:
    void SetText(const std::string& text);
    float GetFlowTextHeight() const { return m_LineHeight * float(m_LineCount + 1); }

protected:
    void OnCreate() override;
    virtual void LoadDefaultText() { m_Text = defaultText; }
    // Of lines that begin because the last one was full.
    virtual float GetLineBreakIndentation() const { return 0; }
    virtual void Build();

    // For texts that nobody loads.
    std::string defaultText;
    std::string m_Text;

private:
    void Clear();
    void NewLine(float indentation = 0);
    void AddToken(std::string_view token);
    void AddPicture(Ref<SceneObject> picture);
    void AddWord(std::string_view word, bool isBold);
    void Clip(Renderer& renderer, const std::string& shader) const;
    void AlignCenter() const;
    // Of the box, from its middle.
    float HalfWidth() const;

    Ref<BoxCollider> m_TextBounds;
    Ref<TextMesh> m_NormalTextTemplate, m_BoldTextTemplate;
    float m_CharacterSize = 1;
    Colour m_LetterColor;
    float m_LineHeight = 50;
    // Added to the place of each bold word.
    Vector3 boldTextOffset;
    std::vector<Ref<SceneObject>> m_TextObjects;
    float m_TextObjectOffsetY = 0;
    bool m_AlignCenter = false;
    // Shaders that show what lies between the heights of two objects. Empty for all of it.
    std::string m_ClippingTextMeshShader, m_ClippingImageShader;
    Ref<SceneObject> m_ClippingShaderTop, m_ClippingShaderBottom;

    std::vector<Ref<SceneObject>> m_Lines;
    int m_LineCount = 0;
    float m_WordSpacing = 1;
    // Where the next word begins, and how far the paragraph is set in.
    float m_Cursor = 0, m_Indentation = 0;
};

// One whose text is found by its key.
class LocalizedTextArea : public TextArea
{
    ENGINE_CLASS(LocalizedTextArea, TextArea)

protected:
    void LoadDefaultText() override;

private:
    std::string localizedKey;
};
}
