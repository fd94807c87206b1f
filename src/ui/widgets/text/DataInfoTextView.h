#pragma once

#include "engine/Engine.h"
#include "engine/text/TextMesh.h"

namespace game
{
// Shows a value as a 3D text. Kinds of it say how theirs is written.
class DataInfoTextView : public Component
{
    ENGINE_CLASS(DataInfoTextView, Component)

public:
    virtual void UpdateView(int data) { UpdateText(FormatData(data)); }
    virtual void UpdateView(const std::string& data) { UpdateText(FormatData(data)); }
    virtual void UpdateView(float data) { UpdateText(FormatData(data)); }

protected:
    virtual std::string FormatData(int data) const;
    virtual std::string FormatData(const std::string& data) const { return data; }
    virtual std::string FormatData(float data) const;
    void UpdateText(const std::string& text) { m_TextMesh->SetText(text); }

private:
    Ref<TextMesh> m_TextMesh;
};
}
