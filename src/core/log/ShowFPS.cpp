/*
 * Gathers the rate of every frame and turns the sums into text each half second, even while the
 * display is off.
 */
#include "core/log/ShowFPS.h"

#include "engine/data/Format.h"
#include "engine/text/TextMesh.h"

namespace game
{
ENGINE_FIELDS(ShowFPS, m_ShowFPS, m_Text)

namespace
{
constexpr float UPDATE_INTERVAL = 0.5f;
}

// Averages the frames' rates, each with equal weight: frames of 0.01 and 0.04 seconds give (100 +
// 25) / 2 = 62.50.
std::string ShowFPS::sRates::Average() const { return FixedText(m_Sum / m_Frames, 2); }

void ShowFPS::OnStart()
{
    m_TimeLeft = UPDATE_INTERVAL;
    if (m_Text)
        m_Text->Owner()->SetActive(m_ShowFPS);
}

void ShowFPS::OnFrame()
{
    m_Recent.Add(1 / RealFrameTime());
    m_Total.Add(1 / RealFrameTime());
    m_TimeLeft -= RealFrameTime();
    if (m_TimeLeft > 0)
        return;
    m_OutputText = m_Recent.Average() + " fps " + m_Total.Average() + " avg fps";
    m_Recent = {};
    m_TimeLeft = UPDATE_INTERVAL;
    if (m_ShowFPS && m_Text)
        m_Text->SetText(m_OutputText);
}
}
