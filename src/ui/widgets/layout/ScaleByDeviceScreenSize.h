#pragma once

#include "engine/Engine.h"

namespace game
{
struct ScaleByDeviceScreenSizeData
{
    std::string m_Name;
    // From corner to corner, in inches.
    float m_ScreenSizeLowerThan = 0;
    float m_ScaleRatio = 1;
    ENGINE_RECORD(m_Name, m_ScreenSizeLowerThan, m_ScaleRatio)
};

// Makes an object larger or smaller on small screens.
class ScaleByDeviceScreenSize : public Component
{
    ENGINE_CLASS(ScaleByDeviceScreenSize, Component)

public:
    // By the first entry that is for larger screens than this.
    virtual void UpdateScale();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    // When it is created, not at the start.
    bool m_ApplyOnAwake = true;
    std::vector<ScaleByDeviceScreenSizeData> m_ScreenSizeData;
};
}
