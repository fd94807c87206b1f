/*
 * Gives a screen its style and switches its input on and off. Loading picks one style and hands it
 * to the widgets below. Opening or gaining focus makes the canvas touchable and wakes the event
 * system's object; losing focus undoes both. A screen without canvas or event system skips that
 * part.
 */
#include "ui/dialogs/PUIView.h"

#include "core/log/Depembo.h"
#include "ui/toolkit/IPUIStylable.h"
#include "ui/toolkit/PUICanvas.h"
#include "ui/toolkit/PUIEventSystem.h"

namespace game
{
ENGINE_FIELDS(PUIView, m_Style, m_Canvas, m_EventSystem)

void PUIView::OnCreate()
{
    // Rests until SetListening(true), so a screen that is created but not yet opened takes no keys
    // through it.
    if (m_EventSystem)
        m_EventSystem->Owner()->SetActive(false);
    Super::OnCreate();
}

void PUIView::SetListening(bool isListening)
{
    if (m_Canvas)
        m_Canvas->SetTouchable(isListening);
    if (m_EventSystem)
        m_EventSystem->Owner()->SetActive(isListening);
}

void PUIView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    m_Style = FindStyle();
    if (m_Style)
        SetStyle(m_Style);
}

void PUIView::SetStyle(Ref<PUIStyleResource> style)
{
    if (!style)
        return;
    for (const Ref<IPUIStylable>& widget : Owner()->GetAllBelow<IPUIStylable>(true))
        widget->SetStyle(style);
}

Ref<PUIStyleResource> PUIView::FindStyle() const
{
    const Value* const wanted = GetParameter(STYLE);
    // A parameter that holds a null style falls through to the path below, and then to the usual
    // style.
    if (const auto style = wanted ? wanted->Get<Ref<PUIStyleResource>>() : std::nullopt; style && *style)
        return *style;
    if (const std::string path = wanted ? wanted->Get<std::string>("") : ""; !path.empty())
    {
        if (const auto style = Load<PUIStyleResource>(path))
            return style;
        Depembo::LogWarning("Failed to load PUIResource: \"" + path + "\".");
    }
    const Ref<PUIStyleResource> usual = PUIStyle::Style();
    return usual ? usual : Load<PUIStyleResource>(DEFAULT_STYLE_RESOURCE_PATH);
}

void PUIView::OnViewOpened()
{
    Super::OnViewOpened();
    SetListening(true);
}

void PUIView::OnFocusGain()
{
    SetListening(true);
    Super::OnFocusGain();
}

void PUIView::OnFocusLost()
{
    SetListening(false);
    Super::OnFocusLost();
}
}
