/*
 * Writes a title, a message and two answers into text meshes once the view is loaded, translated
 * first if the parameters ask for it. Reading and writing go through two virtual methods, so a
 * derived view can change either. Empty texts are not written, which is why the meshes are emptied
 * on creation.
 */
#include "ui/dialogs/DialogView.h"

#include "ui/dialogs/DialogPromptView.h"
#include "ui/toolkit/PUIText.h"

namespace game
{
ENGINE_FIELDS(DialogView, m_Title, m_Message, m_SingleMessage, m_YesButton, m_NoButton)

using Keys = DialogPromptView::FlowParameterKeys;

void DialogView::OnCreate()
{
    Super::OnCreate();
    for (const Ref<TextMesh>& mesh : {m_Title, m_Message, m_SingleMessage, m_YesButton, m_NoButton})
        if (mesh)
            mesh->SetText("");
}

void DialogView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    const Value* const localized = GetParameter(Keys::IS_LOCALIZED);
    const bool isLocalized = localized && localized->Get(false);
    const auto read = [&](const char* key)
    {
        const std::string text = GetText(parameters, key);
        return isLocalized ? GetLocalizedText(text, text) : text;
    };
    const std::string title = read(Keys::TITLE), message = read(Keys::MESSAGE);
    // True when exactly one of them has text. Joining them then yields just that one: "" and
    // "Saved" give "Saved". With both or neither, each goes to its own mesh.
    if (title.empty() != message.empty())
        SetText(m_SingleMessage, title + message);
    else
    {
        SetText(m_Title, title);
        SetText(m_Message, message);
    }
    SetText(m_YesButton, read(Keys::YES_BUTTON));
    SetText(m_NoButton, read(Keys::NO_BUTTON));
}

std::string DialogView::GetText(const Parameters& parameters, const std::string& key) const
{
    return DialogPromptView::ReadText(parameters, key);
}

void DialogView::SetText(Ref<TextMesh> mesh, const std::string& text) const
{
    if (mesh && !text.empty())
        mesh->SetText(text);
}
}
