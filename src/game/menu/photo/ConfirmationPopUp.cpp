/*
 * Turns presses of the two buttons into calls on the photo module.
 */
#include "game/menu/photo/ConfirmationPopUp.h"

#include "game/menu/photo/PhotoModule.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(ConfirmationPopUp, m_PhotoModule)

void ConfirmationPopUp::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    // A subject that is no button, or a notification that isn't a fired press, is ignored.
    const Ref<UIButton> button = Cast<UIButton>(subject);
    if (!button || !button->IsFired(subject, arguments))
        return;
    if (eButtonIDs(button->m_UIButtonID) == eButtonIDs::Accept)
        Accept();
    else if (eButtonIDs(button->m_UIButtonID) == eButtonIDs::Retry)
        Retry();
}

void ConfirmationPopUp::Accept()
{
    // Hidden before the module is told, so that a module which shows the popup again in its answer
    // isn't overruled.
    ShowConfirmationPopUp(false);
    if (m_PhotoModule)
        m_PhotoModule->AcceptPicture();
}

void ConfirmationPopUp::Retry()
{
    ShowConfirmationPopUp(false);
    if (m_PhotoModule)
        m_PhotoModule->RetryPicture();
}
}
