#pragma once

#include "engine/Engine.h"

namespace engine
{
class TextMesh;
}

namespace game
{
// Measures how many frames are drawn in a second, and writes it twice a second on a text.
class ShowFPS : public Component
{
    ENGINE_CLASS(ShowFPS, Component)

public:
    // Such as "60.00 fps 59.87 avg fps": of the last half second, and since the start. Empty at first.
    const std::string& OutputText() const { return m_OutputText; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    bool m_ShowFPS = false;
    Ref<TextMesh> m_Text;

    struct sRates
    {
        void Add(float rate) { m_Sum += rate, ++m_Frames; }
        std::string Average() const;

        double m_Sum = 0;
        int m_Frames = 0;
    };
    sRates m_Recent, m_Total;
    float m_TimeLeft = 0;
    std::string m_OutputText;
};
}
