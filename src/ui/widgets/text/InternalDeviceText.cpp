/*
 * Decides once, on creation, whether the owning object is active; without a text to fill it leaves
 * the object alone.
 */
#include "ui/widgets/text/InternalDeviceText.h"

#include "persistence/device/Device.h"
#include "ui/toolkit/PUIText.h"

namespace game
{
ENGINE_FIELDS(InternalDeviceText, m_Text)

void InternalDeviceText::OnCreate()
{
    if (!m_Text)
        return;
    const bool isInternal = Device::IsInternal();
    m_Text->SetValue(isInternal ? "This is an internal device" : "");
    Owner()->SetActive(isInternal);
}
}
