#pragma once

#include "engine/text/TextMesh.h"
#include "ui/flow/View.h"

namespace game
{
// A message written with letters that stand in the world. It reads the same texts as the dialog prompt.
class DialogView : public View
{
    ENGINE_CLASS(DialogView, View)

public:
    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnCreate() override;
    virtual std::string GetText(const Parameters& parameters, const std::string& key) const;
    virtual void SetText(Ref<TextMesh> mesh, const std::string& text) const;

private:
    // A title or a message that stands alone is shown larger, in the middle.
    Ref<TextMesh> m_Title, m_Message, m_SingleMessage, m_YesButton, m_NoButton;
};
}
