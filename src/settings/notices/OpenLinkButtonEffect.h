#pragma once

#include "ui/toolkit/PUIButtonEffect.h"
#include "ui/toolkit/PUIText.h"

namespace game
{
// Opens a page over the game, as a rule behind a gate.
class OpenLinkButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(OpenLinkButtonEffect, PUIButtonEffect)

public:
    void SetLink(std::string url, bool useAgeGate);

protected:
    void OnButtonReleased(Ref<IPUIButton> button) override;
    virtual void LogTelemetry() const;

private:
    void OpenURL() const;

    // Told when the link is opened.
    Ref<PUIText> m_Text;
    std::string m_URL;
    bool m_UseAgeGate = false;
};

// The sign of the board that has rated the game.
class LegalLogoButtonEffect : public OpenLinkButtonEffect
{
    ENGINE_CLASS(LegalLogoButtonEffect, OpenLinkButtonEffect)

protected:
    void OnButtonReleased(Ref<IPUIButton> button) override;
    void LogTelemetry() const override;
};

// Tells that the notice has been confirmed.
class TelemetryEventButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(TelemetryEventButtonEffect, PUIButtonEffect)

protected:
    void OnButtonReleased(Ref<IPUIButton> button) override;
};
}
