#pragma once

#include "core/notifications/Observer.h"

namespace game
{
class PhotoModule;

// Asks whether a picture is to be kept, or another one tried.
class ConfirmationPopUp : public Observer
{
    ENGINE_CLASS(ConfirmationPopUp, Observer)

public:
    enum class eButtonIDs
    {
        Accept,
        Retry,
    };

    virtual void ShowConfirmationPopUp(bool state) { Owner()->SetActive(state); }
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

private:
    void Accept();
    void Retry();

    Ref<PhotoModule> m_PhotoModule;
};
}
