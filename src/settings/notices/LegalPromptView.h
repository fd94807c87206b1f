#pragma once

#include "ui/dialogs/DialogPromptView.h"

namespace game
{
class LegalLink;
class LegalPopupConfiguration;

// The notice for parents, with its links.
class LegalPromptView : public DialogPromptView
{
    ENGINE_CLASS(LegalPromptView, DialogPromptView)

public:
    // A flow parameter: the notice.
    static constexpr const char* CONFIG_KEY = "LEGAL_CONFIG";

    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnViewClosed() override;
    void OnCloseButtonReleased(Ref<IPUIButton> button) override;

private:
    void SetupElements(const LegalPopupConfiguration& notice);

    // Hidden without links.
    Ref<SceneObject> m_LinkParent;
    Ref<SceneObject> m_LinkAnchor;
    Ref<LegalLink> m_LinkTemplate;
    Ref<SceneObject> m_ESRBLogo;
    bool m_HandleMultiTouchCachedValue = true;
};
}
