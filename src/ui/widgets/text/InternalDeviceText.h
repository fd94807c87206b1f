#pragma once

#include "engine/Engine.h"

namespace game
{
class PUIText;

// Says so on the maker's own devices. Elsewhere it is not there.
class InternalDeviceText : public Component
{
    ENGINE_CLASS(InternalDeviceText, Component)

protected:
    void OnCreate() override;

private:
    Ref<PUIText> m_Text;
};
}
