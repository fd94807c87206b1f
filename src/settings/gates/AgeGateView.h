#pragma once

#include "engine/base/Random.h"
#include "settings/gates/AgeGate.h"
#include "ui/dialogs/PUIView.h"

namespace game
{
class IAgeGateViewUI;

// Stands before what is not for children. An AgeGateBuilder says what it asks, and hears how it went.
class AgeGateView : public PUIView
{
    ENGINE_CLASS(AgeGateView, PUIView)

public:
    void OnViewLoaded(const Parameters& parameters) override;
    void OpenView(const Parameters& parameters) override;
    void CloseView(const Parameters& parameters) override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnViewClosed() override;

    virtual void OnAgeGateResultReceived(AgeGate::eResult result);

    Ref<AgeGate> m_AgeGate;

private:
    void ApplyRequest(const Parameters& parameters);
    void OnCloseButtonReleased();
    void CountSuccess();
    void LogOpen() const;
    void LogClose() const;
    void GiveBack();
    void TellAsker();

    Ref<IAgeGateViewUI> m_UI;
    std::function<void()> m_Opened;
    std::function<void(AgeGate::eResult)> m_Closed;
    AgeGate::eResult m_Result = AgeGate::eResult::CANCELLED;
    // Goes back to whoever asked.
    Value m_ViewLoadedParameters;
    // In capitals; empty for a gate that nobody counts.
    std::string m_FiringLocation;

    // What the game had before, to be given back.
    bool m_InputMultitouchEnabledValue = false;
    std::optional<std::uint64_t> m_RandomState;
};
}
