#pragma once

#include "ui/flow/View.h"
#include "ui/toolkit/PUIStyleResource.h"

#include <type_traits>

namespace game
{
class PUICanvas;
class PUIEventSystem;

// A screen made of canvas widgets. Only the uppermost one takes fingers and keys.
class PUIView : public View
{
    ENGINE_CLASS(PUIView, View)

public:
    static constexpr const char* DEFAULT_STYLE_RESOURCE_PATH = "UI/Styles/DefaultStyle";
    // A flow parameter: a style, or its resource path.
    static constexpr const char* STYLE = "STYLE";

    // Gives it to every widget below that takes one.
    void SetStyle(Ref<PUIStyleResource> style);

    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnCreate() override;
    void OnViewOpened() override;
    void OnFocusGain() override;
    void OnFocusLost() override;

    // Of the flow parameters: false, 0 or none when it is absent. Another type is a mistake of whoever opened the screen.
    template <class T>
    T GetParameterValue(std::string_view key) const
    {
        const Value* const value = GetParameter(key);
        if (!value || value->IsEmpty())
            return T();
        if (const auto found = value->Get<T>())
            return *found;
        throw std::invalid_argument("the parameter " + std::string(key) + " is of another type");
    }

    Ref<PUIStyleResource> m_Style;

private:
    Ref<PUIStyleResource> FindStyle() const;
    void SetListening(bool isListening);

    Ref<PUICanvas> m_Canvas;
    Ref<PUIEventSystem> m_EventSystem;
};
}
